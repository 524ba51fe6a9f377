import { startTestCloud } from '../cloud/testing';
import { DeviceStackList } from '@common/devices/device-stack-list';
import { Inventory } from '@common/devices/inventory';
import { RadioConfiguration } from '@common/devices/radio-configuration';
import { GuestPortalSettings } from '@common/guest-portal/guest-portal-settings';
import { WiredNetworkContainer } from '@common/networks/wired-network.datasource';
import { WirelessNetworkList } from '@common/networks/wireless-network.datasource';
import { PolicyContainer } from '@common/policies/policy-container';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import { ScheduleContainer } from '@common/schedules/schedule-container';
import { WanContainer } from '@common/wan/wan-container';

const OWNER = 'owner@demo.example';

interface Settings {
  id?: string;
  prepareData(): object;
}

/** How the settings of each resource are read. Those with an identifier are saved one by one. */
const RESOURCES: [string, (body: never) => readonly Settings[]][] = [
  ['policies', body => [new PolicyContainer(body)]],
  ['poeSchedule', body => [new PoeSchedule(body)]],
  ['portAccessControlSettings', body => [new PortAccessControlSettings(body)]],
  ['schedules', body => new ScheduleContainer(body).getSortedEntities()],
  ['wiredNetworks', body => new WiredNetworkContainer(body).getWiredNetworks()],
  ['networksSummary', body => new WirelessNetworkList(body).getSortedEntities()],
  ['inventory', body => new Inventory(body).getSortedEntities()],
  ['deviceStacks', body => new DeviceStackList(body).deviceStackList],
  ['radioManagement', body => [new RadioConfiguration(body)]],
  ['guestPortalSettings', body => [new GuestPortalSettings(body)]],
  ['wans', body => new WanContainer(body).getSortedEntities()],
];

describe('A site whose settings are saved unchanged', () => {
  it('stays as it is, whoever wrote them', async () => {
    const { cloud, api, stop } = await startTestCloud();
    const site = cloud.model.sites.find('harbour-hotel')!;
    const policyCount = site.network.policies.length;
    for (const [path, read] of RESOURCES) {
      const address = `/api/sites/${site.id}/${path}`;
      const readAll = async () => read((await api(OWNER, 'GET', address)).body as never).map(settings => ({ id: settings.id, body: settings.prepareData() }));
      const before = await readAll();
      for (const { id, body } of before) expect((await api(OWNER, 'PUT', id ? `${address}/${id}` : address, body)).status, path).toBe(200);
      expect(await readAll()).toEqual(before);
    }
    expect([site.network.policies.length, cloud.complaints]).toEqual([policyCount, []]);
    await stop();
  });
});
