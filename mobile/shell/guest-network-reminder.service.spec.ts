import { TestBed } from '@angular/core/testing';

import { GuestNetworkReminderService } from './guest-network-reminder.service';

describe('GuestNetworkReminderService', () => {
  it('keeps duplicates, removes one at a time and loses no simultaneous change', async () => {
    localStorage.clear();
    const service = TestBed.inject(GuestNetworkReminderService);
    await Promise.all([service.addReminder('n1'), service.addReminder('n1'), service.addReminder('n2')]);
    await service.clearReminder('n1');
    await service.clearReminder('unknown');
    expect(await service.getNetworkReminderList()).toEqual(['n1', 'n2']);
    await service.clearReminder('n1');
    expect(await service.hasReminder('n1')).toBe(false);

    localStorage.setItem('vantrel.guest-network-reminder-list', '{"no": "list"}');
    expect(await service.getNetworkReminderList()).toEqual([]);
  });
});
