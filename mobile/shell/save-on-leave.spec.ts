import { TestBed } from '@angular/core/testing';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, Subject, throwError } from 'rxjs';

import { SaveOnLeave } from './save-on-leave';

describe('SaveOnLeave', () => {
  const open = () =>
    TestBed.runInInjectionContext(() => new SaveOnLeave<{ address: string }>('addresses', () => undefined));

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [{ provide: SecurityService, useValue: { getCurrentUser: () => 'owner' } }, provideTranslateService()],
    });
    TestBed.inject(SelectedSiteService).setSelected({ id: 's' });
  });

  it("keeps changes that are being saved or could not be saved for the user's return, and sends them once", () => {
    const told = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    const copy = { address: '10.1.0.0' };
    const [answer, again] = [new Subject<void>(), new Subject<void>()];
    open().send(copy, answer);
    const next = open();
    expect([next.latest, next.unsaved.value]).toEqual([copy, undefined]);
    next.send(copy, again);
    expect(again.observed).toBe(false);

    answer.error(new Error('refused'));
    expect(told.mock.lastCall?.[0].templateReplaceMapping).toEqual({ name: 'addresses' });
    expect([open().latest, open().unsaved.value]).toEqual([copy, copy]);
    next.send(copy, again);
    again.complete();
    expect(open().latest).toBeUndefined();
  });

  it('offers unsaved changes again with a message, until the record has been changed or the user undoes them', () => {
    const told = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    const hidden = vi.spyOn(TestBed.inject(NotificationDisplayService), 'hideNotification');
    const read = (address: string) => copyToEdit({ id: 'office', address });
    const refused = throwError(() => new Error('refused'));
    open().send(Object.assign(read('10.1.0.0'), { address: '10.2.0.0' }), refused);
    expect([open().resume(read('10.1.0.0')).address, told.mock.calls.length]).toEqual(['10.2.0.0', 2]);
    expect([open().resume(read('10.3.0.0')).address, told.mock.calls.length]).toEqual(['10.3.0.0', 2]);
    open().send(read('10.1.0.0'), refused);
    expect([open().latest, hidden.mock.calls.length]).toEqual([undefined, 1]);
  });

  it('sends refused changes when the user leaves, and not again when the pages are destroyed', () => {
    let requests = 0;
    const copy = Object.assign(copyToEdit({ id: 'office', address: '10.1.0.0' }), { address: '10.2.0.0' });
    const refused = defer(() => throwError(() => new Error(`refused ${++requests}`)));
    const saver: SaveOnLeave<{ address: string }> = TestBed.runInInjectionContext(
      () => new SaveOnLeave('addresses', () => saver.send(copy, refused)),
    );
    saver.run();
    TestBed.resetTestingModule();
    expect(requests).toBe(1);
  });
});
