import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { provideTranslateService } from '@ngx-translate/core';

import { ErrorPage } from './error.page';

describe('ErrorPage', () => {
  const error = new InactiveClientError({ name: 'Till', isWireless: true }, 's');
  error.setTranslatedMessage('Till is no longer connected');

  it.each([
    ['an error', error, 'Till is no longer connected', 'qv-radios-no'],
    [
      'an error restored after a reload',
      structuredClone({ ...error }),
      'global-common-errors.unexpected-system-error',
      'qv-alert',
    ],
    ['nothing', undefined, 'global-common-errors.unexpected-system-error', 'qv-alert'],
  ])('explains %s', (_, state, message, iconClass) => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: Router, useValue: { currentNavigation: () => ({ extras: { state: { error: state } } }) } },
      ],
    });
    expect(TestBed.runInInjectionContext(() => new ErrorPage())).toMatchObject({ message, iconClass });
  });
});
