/*
 * Reads the settings and schedules of one site from a test cloud, saves them back as they came,
 * and checks that nothing changes. The container classes parse each GET body, and their
 * prepareData() builds the PUT body, so parsing and serialising are tested as a pair. The server's
 * answers and its model are then compared with the starting state.
 */
import { startTestCloud } from '../cloud/testing';
import { PolicyContainer } from '@common/policies/policy-container';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import { ScheduleContainer } from '@common/schedules/schedule-container';

const OWNER = 'owner@demo.example';

describe('A site whose rules are saved unchanged', () => {
  it('stays as it is, whoever wrote them', async () => {
    const { cloud, api, stop } = await startTestCloud();
    const site = cloud.model.sites.find('harbour-hotel')!;
    const policyCount = site.network.policies.length;
    const resources: [string, (body: never) => { prepareData(): object }][] = [
      ['policies', body => new PolicyContainer(body)],
      ['poeSchedule', body => new PoeSchedule(body)],
      ['portAccessControlSettings', body => new PortAccessControlSettings(body)],
    ];
    for (const [path, read] of resources) {
      const address = `/api/sites/${site.id}/${path}`;
      const before = read((await api(OWNER, 'GET', address)).body as never).prepareData();
      expect((await api(OWNER, 'PUT', address, before)).status).toBe(200);
      expect(read((await api(OWNER, 'GET', address)).body as never).prepareData()).toEqual(before);
    }
    const schedules = new ScheduleContainer((await api(OWNER, 'GET', `/api/sites/${site.id}/schedules`)).body);
    for (const schedule of schedules.getSortedEntities()) {
      const saved = await api(OWNER, 'PUT', `/api/sites/${site.id}/schedules/${schedule.id}`, schedule.prepareData());
      // The JSON round trip drops undefined properties, as sending the request does; toMatchObject
      // lets the reply carry further fields.
      expect(saved.body).toMatchObject(JSON.parse(JSON.stringify(schedule.prepareData())));
    }
    // The count would differ if saving had duplicated or dropped a policy.
    expect([site.network.policies.length, cloud.complaints]).toEqual([policyCount, []]);
    await stop();
  });
});
