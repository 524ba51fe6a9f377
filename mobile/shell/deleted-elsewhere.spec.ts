import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationStart, Router } from '@angular/router';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';

import { DeletedElsewhere } from './deleted-elsewhere';
import { LoadingSpinnerService } from './loading-spinner.service';
import { SubmitService } from './submit.service';

@Component({ template: '' })
class EditorPage {
  readonly deletedElsewhere = new DeletedElsewhere();
}

describe('DeletedElsewhere', () => {
  const FAILED = 'failed';
  const GONE = 'global-common-errors.entity-gone';

  afterEach(() => (document.body.innerHTML = ''));

  it.each<[string, { isSaved?: boolean; hasChanges?: boolean; isElsewhere?: boolean }, string[], number]>([
    ['succeeds', { isSaved: true }, [], 1],
    ['fails', {}, [FAILED, GONE], 1],
    ['fails, with unsaved changes', { hasChanges: true }, [FAILED, GONE], 0],
    ['succeeds while the user is elsewhere', { isSaved: true, isElsewhere: true }, [], 1],
    ['fails while the user is elsewhere', { isElsewhere: true }, [FAILED, GONE], 1],
  ])(
    "handles a record that disappears during the user's own request, which %s",
    async (_, { isSaved, hasChanges = false, isElsewhere }, told, left) => {
      const pop = vi.fn().mockResolvedValue(true);
      const showNotification = vi.fn();
      const events = new Subject<unknown>();
      TestBed.configureTestingModule({
        providers: [
          { provide: NavController, useValue: { pop } },
          { provide: LoadingSpinnerService, useValue: { present: vi.fn(), dismiss: vi.fn() } },
          { provide: NotificationDisplayService, useValue: { showNotification, hideNotification: vi.fn() } },
          { provide: Router, useValue: { url: '/editor', events, currentNavigation: () => null } },
          { provide: Logger, useValue: { error: vi.fn() } },
        ],
      });
      const { componentInstance, nativeElement: page } = TestBed.createComponent(EditorPage);
      const outlet = document.createElement('ion-router-outlet');
      page.classList.add('ion-page');
      outlet.append(page);
      document.body.append(outlet);
      const check = (isListed: boolean) =>
        componentInstance.deletedElsewhere.check({ isListed, name: 'Lobby', hasChanges, backTo: '/list' });

      check(true);
      const response = new Subject();
      const sent = TestBed.inject(SubmitService).submitAndGoBack({
        request: response,
        name: 'Lobby',
        failure: FAILED,
        backTo: '/list',
      });
      await Promise.resolve();
      if (isElsewhere) events.next(new NavigationStart(1, '/elsewhere'));
      check(false);
      page.classList.toggle('ion-page-hidden', !!isElsewhere);
      if (isSaved) response.next(1);
      else response.error(new Error());
      await sent;
      // when the user returns to the page, it first gets the cached response, and then the event that it is visible
      check(false);
      page.dispatchEvent(new CustomEvent('ionViewDidEnter'));
      expect([showNotification.mock.calls.map(([{ messageKey }]) => messageKey), pop.mock.calls.length]).toEqual([
        told,
        left,
      ]);
    },
  );
});
