import type { DemoNearbyDevice } from '@common/wire/demo-phone';
import type { Model } from '../model/model';
import { type Device, featuresOf } from '../model/network/device';
import { AnnouncedState } from '../model/nearby';

const ALPHABET = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz!#$%&()*+-;<=>?@^_`{|}~';
const UPTIME = 600;

/**
 * Returns the devices near the phone. The simulated camera can scan their labels, and some of them send Bluetooth
 * advertisements.
 */
export function nearbyDevices({ nearby, sites }: Model): DemoNearbyDevice[] {
  const devices = [...nearby.devices, ...sites.all.flatMap(({ network }) => network.foundDevices)];
  return devices.map((device, index) => {
    const { serialNumber, model, bleMacAddress } = device;
    const isAnnounced =
      featuresOf(device)['discoverableThroughBle'] &&
      !nearby.ignoredReasons.has(device) &&
      nearby.devices.includes(device);
    return {
      serialNumber,
      model,
      ...(isAnnounced && {
        announcement: {
          id: bleMacAddress,
          name: advertisingNameOf(device, nearby.states.get(device)),
          rssi: -48 - 6 * index,
        },
      }),
    };
  });
}

/** Returns the Bluetooth name that a device advertises: its state, MAC address and uptime, encoded in base 85. */
function advertisingNameOf({ bleMacAddress }: Device, state = AnnouncedState.ConnectedToCloud): string {
  const bytes = new DataView(new ArrayBuffer(20));
  bytes.setUint16(0, 1, true);
  bytes.setUint16(2, state, true);
  bleMacAddress
    .split(':')
    .reverse()
    .forEach((pair, index) => bytes.setUint8(5 + index, parseInt(pair, 16)));
  bytes.setUint32(11, UPTIME, true);
  return Array.from({ length: 5 }, (_, group) => inBase85(bytes.getUint32(group * 4))).join('');
}

function inBase85(value: number): string {
  let text = '';
  for (let digit = 0; digit < 5; digit++) {
    text = ALPHABET[value % ALPHABET.length] + text;
    value = Math.floor(value / ALPHABET.length);
  }
  return text;
}
