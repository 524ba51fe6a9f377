import { readAdvertisingName } from './advertising-name';

const DEVICE = { bleMacAddress: 'a0:b1:c2:0d:0e:0f', major: 1, minor: 0x8003, uptime: 600 };

describe('readAdvertisingName', () => {
  it.each([
    ['0RRJl2M-Pn!m*%O0ssI30s{mE', DEVICE],
    ['VNT-0RRJl2M-Pn!m*%O0ssI30s{mE', DEVICE],
    ['=mP>k4-O5&v7iTV5di=R', { ...DEVICE, major: 1000, minor: 0x4002, uptime: 70_000 }],
    // the character `"` is invalid and counts as 0
    ['0RRJl2M-Pn!m*%O0ssI3"s{mE', DEVICE],
  ])('reads state and MAC address from %s', (name, device) => expect(readAdvertisingName(name)).toEqual(device));

  it.each([
    ['too short', '0RRJl2M-Pn!m*%O0ssI30s{m'],
    ['too long', 'VNT-0RRJl2M-Pn!m*%O0ssI30s{mE0'],
    ['more than four bytes in a group', '~~~~~2M-Pn!m*%O0ssI30s{mE'],
    ['letters that no device sends', '0RRJl2M-Pn!m*%O0ssI30s{mé'],
    ['nothing', ''],
  ])('rejects a name that is %s', (_, name) => expect(readAdvertisingName(name)).toBeUndefined());
});
