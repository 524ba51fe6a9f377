import { TestBed } from '@angular/core/testing';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators } from '@common/core/custom-validators';
import { Logger } from '@common/core/logger';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject, take } from 'rxjs';

import { SaveNameOnLeave } from './save-name-on-leave';

describe('SaveNameOnLeave', () => {
  let requests: { name: string; answer: Subject<void> }[];
  let told: unknown[];

  beforeEach(() => {
    requests = [];
    told = [];
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        {
          provide: NotificationDisplayService,
          useValue: { showNotification: (content: object) => told.push(content) },
        },
      ],
    });
    openSite('hotel');
  });

  const openSite = (id: string) => TestBed.inject(SelectedSiteService).setSelected({ id });

  function open(stored: string, owner = 'switch') {
    const name = TestBed.runInInjectionContext(() =>
      SaveNameOnLeave.forPage({ owner, validators: [CustomValidators.maxSize(8)], failureKey: 'not-saved' }),
    );
    name.stored = stored;
    return name;
  }

  function type(name: SaveNameOnLeave, text: string) {
    name.control.setValue(text);
    name.control.markAsDirty();
  }

  function leave(name: SaveNameOnLeave) {
    const send = (text: string) => {
      const answer = new Subject<void>();
      requests.push({ name: text, answer });
      return answer.pipe(take(1));
    };
    name.save(send).subscribe({ error: () => undefined });
  }

  const sent = () => requests.map(({ name }) => name);
  const refuse = () => requests.at(-1)!.answer.error(new Error('refused'));
  const shown = ({ control, error }: SaveNameOnLeave) => [control.value, error];

  it('sends a name once, and only if it is valid and has changed', () => {
    const name = open('Lobby');
    for (const text of ['Lobby', '', 'far too long', 'Hall', 'Hall']) {
      type(name, text);
      leave(name);
    }
    expect(sent()).toEqual(['Hall']);
    // the user enters the previous name again while the new one is being saved
    type(name, 'Lobby');
    leave(name);
    expect(sent()).toEqual(['Hall', 'Lobby']);
  });

  it('shows a name that is still being saved when the page opens again, and can change it back', () => {
    const name = open('Lobby');
    type(name, 'Hall');
    leave(name);
    const again = open('Lobby');
    again.cached = 'Lobby';
    expect(shown(again)).toEqual(['Hall', '']);
    // the first save ends while the user types the previous name
    type(again, 'Lobby');
    requests[0].answer.next();
    leave(again);
    expect(sent()).toEqual(['Hall', 'Lobby']);
    const last = open('Hall');
    refuse();
    // a pristine field doesn't show its error
    expect([shown(last), last.control.dirty]).toEqual([['Lobby', 'not-saved'], true]);
  });

  it('shows the name that is being saved, not an invalid one, when the page opens again', () => {
    const name = open('Lobby');
    type(name, 'Hall');
    leave(name);
    type(name, '');
    leave(name);
    const again = open('Lobby');
    expect(shown(again)).toEqual(['Hall', '']);
    refuse();
    expect([shown(again), again.control.dirty]).toEqual([['Hall', 'not-saved'], true]);
  });

  it("keeps the user's input, and otherwise shows the name that another user has saved", () => {
    const name = open('Lobby');
    type(name, 'Hal');
    name.stored = 'Bar';
    expect(name.control.value).toBe('Hal');
    type(name, 'Hall');
    leave(name);
    requests[0].answer.next();
    name.stored = 'Bar';
    expect(name.control.value).toBe('Bar');
  });

  it('logs a failure, shows the name with its error when the user returns to its site and field, and sends it again', () => {
    const log = vi.spyOn(TestBed.inject(Logger), 'error');
    const name = open('Lobby');
    type(name, 'Hall');
    leave(name);
    openSite('harbour');
    refuse();
    expect(told).toMatchObject([{ messageKey: 'not-saved', templateReplaceMapping: { name: 'Lobby' } }]);
    expect(log.mock.calls).toEqual([[expect.stringContaining('refused')]]);
    expect(shown(open('Lobby'))).toEqual(['Lobby', '']);
    openSite('hotel');
    expect(shown(open('Lobby', 'gateway'))).toEqual(['Lobby', '']);
    const again = open('Lobby');
    expect(shown(again)).toEqual(['Hall', 'not-saved']);
    leave(again);
    requests[1].answer.next();
    expect([sent(), shown(open('Hall'))]).toEqual([
      ['Hall', 'Hall'],
      ['Hall', ''],
    ]);
  });

  it('never sends an unsaved name over a newer one', () => {
    const name = open('Lobby');
    type(name, 'Hall');
    leave(name);
    refuse();
    type(name, 'Bar');
    leave(name);
    // the user returns before the response
    leave(open('Lobby'));
    refuse();
    const again = open('Lobby');
    expect(shown(again)).toEqual(['Bar', 'not-saved']);
    // the user leaves before the first response
    again.cached = 'Lobby';
    leave(again);
    again.stored = 'Lobby';
    expect(shown(again)).toEqual(['Bar', 'not-saved']);
    // another user has renamed the device
    again.stored = 'Lounge';
    leave(again);
    expect([shown(again), sent()]).toEqual([
      ['Lounge', ''],
      ['Hall', 'Bar'],
    ]);
  });

  it.each([
    ['was saved after all', 'Hall', () => {}],
    ['was taken back by who typed it', 'Lobby', (name: SaveNameOnLeave) => type(name, 'Lobby')],
  ])('is not held for unsaved if it %s', (_, stored, change) => {
    const name = open('Lobby');
    type(name, 'Hall');
    leave(name);
    refuse();
    change(name);
    leave(name);
    expect(shown(open(stored))).toEqual([stored, '']);
  });
});
