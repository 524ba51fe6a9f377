import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';

import { NotificationContent } from '@common/backend/notification-display.service';
import { Logger } from '@common/core/logger';

import { MobileNotificationDisplayService } from './mobile-notification-display.service';
import { ToastController } from './toasts';

class Toast {
  private dismissed!: () => void;
  private readonly gone = new Promise<void>(resolve => (this.dismissed = resolve));
  readonly style = document.createElement('div').style;
  isShown = false;

  constructor(readonly options: { message: string; duration?: number; buttons: unknown[] }) {}

  async present() {
    this.isShown = true;
  }

  async dismiss() {
    this.remove();
    this.dismissed();
  }

  remove() {
    this.isShown = false;
  }

  onWillDismiss() {
    return this.gone;
  }
}

describe('MobileNotificationDisplayService', () => {
  let toasts: Toast[];
  let service: MobileNotificationDisplayService;
  const onShow = () => toasts.filter(toast => toast.isShown).map(toast => toast.options.message);
  const settle = () => new Promise(resolve => setTimeout(resolve, 5));
  const show = async (messageKey: string, more: Partial<NotificationContent> = {}) => {
    service.showNotification({ messageKey, ...more });
    await settle();
  };

  beforeAll(() => import('./toasts'));

  beforeEach(() => {
    toasts = [];
    TestBed.configureTestingModule({
      providers: [
        MobileNotificationDisplayService,
        { provide: Logger, useValue: { debug: () => undefined } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
        {
          provide: ToastController,
          useValue: {
            create: async (options: Toast['options']) => {
              const toast = new Toast(options);
              toasts.push(toast);
              return toast;
            },
          },
        },
      ],
    });
    service = TestBed.inject(MobileNotificationDisplayService);
  });

  // the service moves an open toast by a timer, which would still run in later test files
  afterEach(() => Promise.all(toasts.map(toast => toast.dismiss())));

  it('shows a message once, and again after it has closed', async () => {
    await show('lost');
    await show('lost');
    expect([toasts.length, onShow()]).toEqual([1, ['lost']]);
    await toasts[0].dismiss();
    await settle();
    await show('lost');
    expect([toasts.length, onShow()]).toEqual([2, ['lost']]);
  });

  it('replaces the previous message, which can then be shown again', async () => {
    await show('failed', { delayedHide: true });
    await show('lost', { showClose: true });
    await show('lost', { showClose: true });
    expect([toasts.length, onShow()]).toEqual([2, ['lost']]);
    expect(toasts.map(({ options }) => [options.duration, options.buttons.length])).toEqual([
      [5000, 0],
      [undefined, 1],
    ]);
    service.hideNotification('failed');
    expect(onShow()).toEqual(['lost']);
    service.hideNotification('lost');
    expect(onShow()).toEqual([]);
  });

  it('shows a temporary message in full before a permanent one, which stays until it is hidden', async () => {
    const offline = { isPersistent: true };
    await show('not saved', { delayedHide: true });
    await show('offline', offline);
    expect(onShow()).toEqual(['not saved']);
    await toasts[0].dismiss();
    await settle();
    expect(onShow()).toEqual(['offline']);
    await show('blocked', { hideAfterMs: 3_000 });
    service.hideNotification('offline');
    await toasts.at(-1)!.dismiss();
    await settle();
    expect(onShow()).toEqual([]);
  });

  it('shows a permanent message until the user closes it, whatever else happens meanwhile', async () => {
    const close = async () => {
      await toasts.findLast(toast => toast.isShown)!.dismiss();
      await settle();
      return onShow();
    };
    const showSystemError = () => show('system error', { showClose: true });
    await showSystemError();
    await show('still open', { isPersistent: true, showClose: true });
    await showSystemError();
    expect(onShow(), 'the next poll has failed, too').toEqual(['still open']);
    service.hideNotification('system error');
    await showSystemError();
    expect(onShow(), "the user's change has failed").toEqual(['system error']);
    expect(await close()).toEqual(['still open']);
    await showSystemError();
    expect(onShow(), 'another poll has failed').toEqual(['still open']);
    await show('offline', { isPersistent: true });
    expect(onShow()).toEqual(['offline']);
    service.hideNotification('offline');
    await settle();
    expect(onShow()).toEqual(['still open']);
    expect(await close()).toEqual([]);
    await showSystemError();
    expect(await close()).toEqual([]);
  });

  it('keeps messages above the add button of a list, also if it appears later', async () => {
    const [tabs, button] = ['ion-tab-bar', 'button'].map((tag, index) => {
      const bar = document.createElement(tag);
      vi.spyOn(bar, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, innerHeight - 50 * (index + 1), 50, 50));
      return bar;
    });
    button.className = 'add-button';
    const height = () => toasts[0].style.getPropertyValue('--ion-safe-area-bottom');
    document.body.append(tabs);
    await show('on a list');
    expect(height()).toBe('50px');
    document.body.append(button);
    await vi.waitFor(() => expect(height()).toBe('100px'));
    for (const bar of [button, tabs]) bar.remove();
    await vi.waitFor(() => expect(height()).toBe(''));
  });

  it('does not show a message that was hidden before its toast was ready, and can show it later', async () => {
    service.showNotification({ messageKey: 'lost' });
    service.hideNotification();
    await show('lost');
    expect(onShow()).toEqual(['lost']);
  });
});
