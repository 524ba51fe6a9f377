import { TestBed } from '@angular/core/testing';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Subject } from 'rxjs';

import { SavedAsLeft } from './saved-as-left';

describe('SavedAsLeft', () => {
  const open = () => TestBed.runInInjectionContext(() => new SavedAsLeft<{ address: string }>('addresses', () => undefined));

  it('gives whoever comes back what is on its way or could not be saved, and sends it once', () => {
    TestBed.configureTestingModule({ providers: [{ provide: SecurityService, useValue: { getCurrentUser: () => 'owner' } }] });
    TestBed.inject(SelectedSiteService).setSelected({ id: 's' });
    const copy = { address: '10.1.0.0' };
    const [answer, again] = [new Subject<void>(), new Subject<void>()];
    open().send(copy, answer);
    const next = open();
    expect([next.latest, next.unsaved.value]).toEqual([copy, undefined]);
    next.send(copy, again);
    expect(again.observed).toBe(false);

    answer.error(new Error('refused'));
    expect([open().latest, open().unsaved.value]).toEqual([copy, copy]);
    next.send(copy, again);
    again.complete();
    expect(open().latest).toBeUndefined();
  });
});
