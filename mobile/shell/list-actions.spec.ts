import { TestBed } from '@angular/core/testing';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { defer, NEVER, Subject } from 'rxjs';

import { ListActions } from './list-actions';

describe('ListActions', () => {
  it('sends an action again only if the user has changed their mind or opened another site', () => {
    const site = TestBed.inject(SelectedSiteService);
    const sent: string[] = [];
    const response = new Subject<void>();
    const list = { forceRefresh: vi.fn(), getPeriodically: () => NEVER };
    const actions = TestBed.runInInjectionContext(() => new ListActions([list]));
    const perform = (action: string) => {
      const request = defer(() => {
        sent.push(`${site.getSelectedId()}: ${action}`);
        return response;
      });
      actions.run('entry', action, request).subscribe();
    };

    site.setSelected({ id: 'hotel' });
    ['add', 'add', 'remove', 'add', 'add'].forEach(perform);
    site.setSelected({ id: 'harbour' });
    perform('add');
    expect(sent).toEqual(['hotel: add', 'hotel: remove', 'hotel: add', 'harbour: add']);
    response.complete();
    expect(list.forceRefresh, 'reloads only the list of the open site').toHaveBeenCalledTimes(1);
  });
});
