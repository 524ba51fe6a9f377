import { DeviceDetailsRecord } from './device-details.datasource';

describe('DeviceDetailsRecord', () => {
  it('marks clients as blocked if they are missing from the allowed clients of their port', () => {
    const reply: object = {
      portForwardingTableEntries: [1, 2, 3].map(portNumber => ({ portNumber, macAddress: 'aa' })),
      trunkForwardingTableEntries: null,
      allowedWiredClientsDevicesByPortNumber: { 1: [{ macAddress: 'bb' }], 2: [{ macAddress: 'aa' }], 3: null },
      allowListByPortNumber: { 1: { id: 'list' }, 2: null },
    };
    const table = new DeviceDetailsRecord(reply).getDeviceDetails();
    const entriesByPort = table.getPortNbToForwardingTableMap();
    expect([1, 2, 3].map(port => entriesByPort.get(port)?.map(({ isBlocked }) => isBlocked))).toEqual([
      [true],
      [false],
      [false],
    ]);
    expect([1, 2].map(portNumber => table.getAllowList({ type: 'ethernet', portNumber })?.id)).toEqual([
      'list',
      undefined,
    ]);
  });
});
