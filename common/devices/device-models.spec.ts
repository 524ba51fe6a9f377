import { existsSync, readFileSync } from 'node:fs';

import { DEVICE_MODELS } from '@common/wire/device-models';
import { ApiDeviceModel } from '@common/wire/devices';

import { DeviceFamilyEnum } from './device-family-enum';
import { DeviceModelEnum } from './device-model-enum';
import { DeviceTypeEnum } from './device-type-enum';
import { DeviceTypeVariantEnum } from './device-type-variant-enum';
import { InventoryMetaData } from './inventory-meta-data';

const { ACCESS_POINT_1P, GATEWAY_4P, GATEWAY_5P, SWITCH_8P } = DeviceTypeVariantEnum;

describe('device models', () => {
  it('has a position on the faceplate for each port of a model, and labels for all ports or none', () => {
    for (const { ports } of Object.values(DEVICE_MODELS)) {
      const drawn = ports.ethernetPortsGroupTemplates.reduce((sum, group) => sum + group.rows * group.columns, 0);
      expect(drawn).toBe(ports.ethernetPortsCount);
      expect([undefined, drawn]).toContain(ports.labels?.length);
    }
  });

  it('has a translated name for each model, the same for both revisions', () => {
    const names = JSON.parse(readFileSync('assets/i18n/devices/en.json', 'utf8'))['device-model-enum'];
    for (const model of DeviceModelEnum.members) {
      const [, key, role] = model.getStr().split('.');
      expect(names[key]?.[role], model.getStr()).toBeTruthy();
    }
    expect(DeviceModelEnum.fromApiId('TM24-R2').getStr()).toBe(DeviceModelEnum.fromApiId('TM24').getStr());
  });

  it('has the picture file of each model', () => {
    const pictures = DeviceModelEnum.members.flatMap(model => model.getMemberItem().imageBig ?? []);
    expect(pictures.filter(picture => !existsSync(`assets/pictures/${picture}`))).toEqual([]);
  });

  it.each([
    [ApiDeviceModel.VA62, DeviceFamilyEnum.ACCESS_POINTS, 1, 0, 0],
    [ApiDeviceModel.VG5, DeviceFamilyEnum.GATEWAYS, 5, 0, 0],
    [ApiDeviceModel.TM24, DeviceFamilyEnum.SWITCHES_TAMSEL, 24, 8, 4],
    [ApiDeviceModel.TM48, DeviceFamilyEnum.SWITCHES_TAMSEL, 48, 16, 8],
    [ApiDeviceModel.WN24, DeviceFamilyEnum.SWITCHES_WENDOR, 24, 16, 8],
    [ApiDeviceModel.VA72, DeviceFamilyEnum.UNKNOWN, 1, 0, 0],
    [undefined, DeviceFamilyEnum.UNKNOWN, 1, 0, 0],
  ])('returns family, ports and link aggregations of %s', (apiId, family, ports, trunks, portsPerTrunk) => {
    const model = DeviceModelEnum.fromApiId(apiId);
    expect([model.deviceFamily, model.ethernetPortsCount, model.trunkPortsCount, model.portsPerTrunkCount]).toEqual([
      family,
      ports,
      trunks,
      portsPerTrunk,
    ]);
  });

  it('does not read a missing device type as a stack', () => {
    expect(DeviceTypeEnum.fromApiId(undefined)).toBeUndefined();
    expect(DeviceTypeEnum.fromId('switchStacking')).toBe(DeviceTypeEnum.SWITCH_STACKING);
  });

  it('derives the type and family of each device type variant', () => {
    expect([SWITCH_8P.deviceFamily, SWITCH_8P.getMemberItem().deviceType]).toEqual([
      DeviceFamilyEnum.SWITCHES,
      DeviceTypeEnum.SWITCH,
    ]);
    expect([GATEWAY_4P.deviceFamily, GATEWAY_4P.getMemberItem().deviceType]).toEqual([
      DeviceFamilyEnum.GATEWAYS,
      DeviceTypeEnum.GATEWAY,
    ]);
    const unknown = DeviceTypeVariantEnum.fromApiId('switch-96p');
    expect([unknown.deviceFamily, unknown.getMemberItem().deviceType]).toEqual([
      DeviceFamilyEnum.UNKNOWN,
      DeviceTypeEnum.SWITCH,
    ]);
  });
});

describe('InventoryMetaData', () => {
  const metaData = new InventoryMetaData({
    availableDeviceTypeVariants: [
      { deviceTypeVariant: 'accessPoint-1p', compatibleDeviceModels: ['VA62', 'VA99'] },
      { deviceTypeVariant: 'switch-96p' },
      { deviceTypeVariant: 'gateway-4p' },
      { deviceTypeVariant: 'gateway-5p' },
      { deviceTypeVariant: 'switch-8p' },
    ],
  });

  it('ignores unknown device types and models', () => {
    expect(metaData.availableDeviceTypeVariants).toHaveLength(4);
    expect(metaData.availableDeviceTypeVariants[0].compatibleDeviceModels).toEqual([DeviceModelEnum.fromApiId('VA62')]);
    expect(new InventoryMetaData().canAddNewEntities([])).toBe(false);
  });

  it.each([
    [[], [ACCESS_POINT_1P, GATEWAY_4P, GATEWAY_5P, SWITCH_8P], 4],
    [[GATEWAY_5P], [ACCESS_POINT_1P, SWITCH_8P], 3],
    [[ACCESS_POINT_1P, GATEWAY_4P, SWITCH_8P], [], 3],
  ])('offers each device type once and only one gateway (%#)', (held, offered, max) => {
    const entries = held.map(model => ({ model }));
    expect(metaData.getPotentialDeviceTypeVariantTypes(entries).map(one => one.deviceTypeVariant)).toEqual(offered);
    expect(metaData.canAddNewEntities(entries)).toBe(offered.length > 0);
    expect(metaData.getMaxElements(entries)).toBe(max);
  });
});
