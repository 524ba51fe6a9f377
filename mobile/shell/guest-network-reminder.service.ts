import { inject, Injectable } from '@angular/core';

import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { PhoneStorage } from '@mobile/native/phone-storage';

/** Stores the IDs of the networks for which the user still has to see a reminder about guest networks. */
@Injectable({ providedIn: 'root' })
export class GuestNetworkReminderService {
  private readonly storage = inject(PhoneStorage);
  private readonly logger = inject(Logger);
  private lastChange: Promise<void> = Promise.resolve();

  readonly GUEST_NETWORK_REMINDER_LIST_KEY = 'guest-network-reminder-list';

  async getNetworkReminderList(): Promise<string[]> {
    const list = await this.storage.get<unknown>(this.GUEST_NETWORK_REMINDER_LIST_KEY).catch(() => undefined);
    return Array.isArray(list) ? list.filter(id => typeof id === 'string') : [];
  }

  async hasReminder(networkId: string): Promise<boolean> {
    return (await this.getNetworkReminderList()).includes(networkId);
  }

  addReminder(networkId: string): Promise<void> {
    return this.change(list => [...list, networkId]);
  }

  clearReminder(networkId: string): Promise<void> {
    return this.change(list => list.toSpliced(list.indexOf(networkId), list.includes(networkId) ? 1 : 0));
  }

  /** Runs one change after another. If two changes read the same list, one of them would be lost. */
  private change(edit: (list: string[]) => string[]): Promise<void> {
    this.lastChange = this.lastChange
      .then(async () =>
        this.storage.set(this.GUEST_NETWORK_REMINDER_LIST_KEY, edit(await this.getNetworkReminderList())),
      )
      .catch((error: unknown) => this.logger.error(`Network reminder error: ${describeError(error)}`));
    return this.lastChange;
  }
}
