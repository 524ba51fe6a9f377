import { DeviceDetailsRecord } from './device-details.datasource';

describe('who is behind the ports of a device', () => {
  it('is blocked where a list lacks them, and nowhere without a list', () => {
    const reply: object = {
      portForwardingTableEntries: [1, 2, 3].map(portNumber => ({ portNumber, macAddress: 'aa' })),
      trunkForwardingTableEntries: null,
      allowedWiredClientsDevicesByPortNumber: { 1: [{ macAddress: 'bb' }], 2: [{ macAddress: 'aa' }], 3: null },
      allowListByPortNumber: { 1: { id: 'list' }, 2: null },
    };
    const table = new DeviceDetailsRecord(reply).getDeviceDetails();
    expect(
      [1, 2, 3].map(port =>
        table
          .getPortNbToForwardingTableMap()
          .get(port)
          ?.map(({ isBlocked }) => isBlocked),
      ),
    ).toEqual([[true], [false], [false]]);
    expect([1, 2].map(portNumber => table.getAllowList({ type: 'ethernet', portNumber })?.id)).toEqual([
      'list',
      undefined,
    ]);
  });
});
