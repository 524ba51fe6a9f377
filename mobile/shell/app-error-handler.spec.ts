import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';

import { Logger } from '@common/core/logger';

import { AppErrorHandler } from './app-error-handler';
import { InactiveClientError } from './inactive-client-error';

describe('AppErrorHandler', () => {
  const steps: unknown[] = [];
  const logged: string[] = [];

  beforeEach(() => {
    steps.length = logged.length = 0;
    TestBed.configureTestingModule({
      providers: [
        AppErrorHandler,
        { provide: Logger, useValue: { error: (text: string) => logged.push(text) } },
        {
          provide: TranslateService,
          useValue: { instant: (key: string) => (key.endsWith('default') ? 'The client left' : '{{clientName}} left') },
        },
        {
          provide: NavController,
          useValue: {
            navigateBack: async (address: string) => steps.push(address),
            navigateForward: async (address: string, { state }: { state: { error: InactiveClientError } }) =>
              steps.push([address, state.error.getTranslatedMessage(), state.error.getIconClass()]),
          },
        },
      ],
    });
  });

  it.each([
    [{ name: 'Printer', isWireless: false }, 'Printer left', 'qv-wire-no'],
    [{ name: 'Phone', isWireless: true }, 'Phone left', 'qv-radios-no'],
    [undefined, 'The client left', 'qv-radios-no'],
  ])('explains that the client %o has left', async (client, text, icon) => {
    TestBed.inject(AppErrorHandler).handleError({ rejection: new InactiveClientError(client, 's 1') });
    await vi.waitFor(() => expect(steps).toEqual(['/site/s%201/tabs/clients/client-list', ['/error', text, icon]]));
    expect(logged).toEqual([]);
  });

  it('logs no URL, body or token of an unhandled failed request', () => {
    const rejection = new HttpErrorResponse({
      status: 500,
      url: 'https://cloud.example/api/sites?token=secret',
      error: { password: 'secret' },
    });
    const wrapped = Object.assign(new Error(`Uncaught (in promise): ${JSON.stringify(rejection)}`), { rejection });
    TestBed.inject(AppErrorHandler).handleError(wrapped);
    expect(logged).toEqual(['HTTP 500 /api/sites']);
  });
});
