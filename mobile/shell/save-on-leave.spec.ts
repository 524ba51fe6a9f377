import { TestBed } from '@angular/core/testing';
import { bodyOf, copyToEdit, originalBodyOf } from '@common/backend/copy-to-edit';
import { mergeChanges } from '@common/backend/merge-changes';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, Subject, throwError } from 'rxjs';

import { SaveOnLeave } from './save-on-leave';

describe('SaveOnLeave', () => {
  const open = () =>
    TestBed.runInInjectionContext(
      () => new SaveOnLeave<{ id?: string; address: string }>('addresses', () => undefined),
    );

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

  const stored = {
    id: 'office',
    kind: 'static',
    address: '10.1.0.0',
    dns: undefined as string | undefined,
    ports: [{ id: '1', vlan: 1 }],
  };
  const ports = [{ id: '1', vlan: 7 }];
  const refused = throwError(() => new Error('refused'));

  it.each<['offered' | 'dropped', string, Partial<typeof stored>, number]>([
    ['offered', 'nothing else has changed', {}, 1],
    ['offered', 'another user has changed other settings', { ports }, 1],
    ['dropped', 'another user has changed the same setting', { address: '10.3.0.0' }, 1],
    ['dropped', 'another user has changed a setting that was empty', { dns: '10.3.0.2' }, 1],
    ['dropped', 'another user has changed another setting on the same pages', { kind: 'dynamic' }, 1],
    ['dropped', 'they were saved after all', { address: '10.2.0.0', dns: '10.2.0.2', ports }, 0],
  ])('after a failed save, the changes are %s if %s', (result, _, latest, messages) => {
    const changes = { address: '10.2.0.0', dns: '10.2.0.2' };
    open().send(Object.assign(copyToEdit(stored), changes), refused);
    const told = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    const current = { ...stored, ...latest };
    const copy = open().resume(copyToEdit(current), ['kind', 'address', 'dns']);
    expect(told).toHaveBeenCalledTimes(messages);
    expect(!!open().latest).toBe(result === 'offered');
    // the next save keeps the changes of the other user
    expect(mergeChanges(current, originalBodyOf(copy), bodyOf(copy))).toEqual(
      result === 'offered' ? { ...current, ...changes } : current,
    );
  });

  it('hides the message about unsaved changes when the user undoes them', () => {
    const hidden = vi.spyOn(TestBed.inject(NotificationDisplayService), 'hideNotification');
    open().send(Object.assign(copyToEdit(stored), { address: '10.2.0.0' }), refused);
    open().send(copyToEdit(stored), refused);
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
