/*
 * Builds a read-only table with the hardware data of the supported device models: ports, speeds,
 * power supply and radios. Small factory functions fill in what the models of a family have in
 * common, and object spreads then override the fields in which a model deviates. The port layouts
 * are shared objects from `port-templates.ts`. The table is built once, when the module is loaded,
 * so the constants and factories have to be defined above it. A lookup can return undefined,
 * because the table doesn't contain every `ApiDeviceModel`.
 */
import { ApiWirelessProtocol } from './clients';
import { ApiDeviceModel, ApiDeviceType, ApiDeviceTypeVariant } from './devices';
import {
  GATEWAY_4,
  GATEWAY_5,
  PORTS_1,
  PORTS_12_AGGREGATION,
  PORTS_12_UPLINKS,
  PORTS_24_FIBRE_2,
  PORTS_24_FIBRE_4,
  PORTS_24_UPLINKS,
  PORTS_48_FIBRE_4,
  PORTS_48_FIBRE_4_JOINED,
  PORTS_48_UPLINKS,
  PORTS_8,
  PORTS_8_FIBRE_2,
  PortTemplate,
  WALL_PLATE_4,
  WALL_PLATE_5,
} from './port-templates';
import { ApiPoeType, ApiPortSpeed } from './ports';
import { ApiRadioBand } from './radios';

/** Only switches of the Wendor series can be stacked. */
export type SwitchSeries = 'Brevan' | 'Tamsel' | 'Wendor';

/**
 * The optional fields describe features that not every model has, so code that reads them has to
 * handle undefined.
 */
export interface DeviceModelData {
  readonly type: ApiDeviceType;
  readonly variant: ApiDeviceTypeVariant;
  readonly ports: PortTemplate;
  /**
   * The speed of the ordinary Ethernet ports. Uplink and fibre ports have their own speed: TM24
   * combines 1 Gbps here with 10 Gbps there.
   */
  readonly portSpeed: ApiPortSpeed;
  /** The speed of the uplink and fibre ports. */
  readonly uplinkSpeed?: ApiPortSpeed;
  /**
   * Undefined if the device supplies no power. `switchOf` sets the key even then, so check the
   * value and not whether the key exists.
   */
  readonly poe?: PoeSupply;
  readonly series?: SwitchSeries;
  readonly wifi?: Wifi;
  readonly isOutdoor?: boolean;
  /** The first revision of the model. Only set for later revisions, which are sold under the same name. */
  readonly revisionOf?: ApiDeviceModel;
}

/** The power that a device supplies through its Ethernet ports. */
export interface PoeSupply {
  readonly type: ApiPoeType;
  readonly budgetInWatts: number;
  /** The ports that supply power. Missing if all Ethernet ports do. */
  readonly portNumbers?: readonly number[];
}

export interface Wifi {
  readonly protocol: ApiWirelessProtocol;
  /** If there are more bands than radios, the band mapping of the device determines which bands are in use. */
  readonly bands: readonly ApiRadioBand[];
  /**
   * Can be smaller than the number of bands: VA62E has three bands but two radios, whereas VA66E
   * has three of both.
   */
  readonly radios: 2 | 3;
}

/**
 * Enums are objects at run time, so their members can be destructured. This keeps the rows of the
 * table below short.
 */
const {
  AccessPoint1P,
  AccessPoint4P,
  AccessPoint5P,
  Switch8P,
  Switch12P,
  Switch12PAgg,
  Switch24P,
  Switch48P,
  Gateway4P,
  Gateway5P,
} = ApiDeviceTypeVariant;
const { Mbps1000, Mbps2500, Gbps10 } = ApiPortSpeed;

const DUAL_BAND = [ApiRadioBand.Type24Ghz, ApiRadioBand.Type5Ghz];
const WIFI_5: Wifi = { protocol: ApiWirelessProtocol.Type80211Ac, bands: DUAL_BAND, radios: 2 };
const WIFI_6: Wifi = { protocol: ApiWirelessProtocol.Type80211Ax, bands: DUAL_BAND, radios: 2 };
/**
 * Only the bands are replaced, and `radios` remains 2. `DUAL_BAND` is copied into a new array,
 * because WIFI_5 and WIFI_6 share the original.
 */
const WIFI_6E: Wifi = { ...WIFI_6, bands: [...DUAL_BAND, ApiRadioBand.Type6Ghz] };

/**
 * The defaults are a single port and 1 Gbps. Wall-plate models replace `variant` and `ports` in
 * the table, which only works because their overrides come after the spread.
 */
const accessPoint = (wifi: Wifi, portSpeed = Mbps1000): DeviceModelData => ({
  type: ApiDeviceType.AccessPoint,
  variant: AccessPoint1P,
  ports: PORTS_1,
  portSpeed,
  wifi,
});
/**
 * The first call fixes the series and the uplink speed, and the second call describes one model.
 * The default budget of 0 watts means that the switch supplies no power: `brevan(Switch8P,
 * PORTS_8)` has no `poe`, whereas a third argument of 70 results in `PoePlus` with 70 watts.
 * `type` has no effect without a budget. The port speed is fixed at 1 Gbps, so faster models such
 * as WN12P override it in the table.
 */
const switchOf =
  (series: SwitchSeries, uplinkSpeed?: ApiPortSpeed) =>
  (
    variant: ApiDeviceTypeVariant,
    ports: PortTemplate,
    poeBudgetInWatts = 0,
    type = ApiPoeType.PoePlus,
  ): DeviceModelData => ({
    type: ApiDeviceType.Switch,
    series,
    variant,
    ports,
    portSpeed: Mbps1000,
    uplinkSpeed,
    poe: poeBudgetInWatts ? { type, budgetInWatts: poeBudgetInWatts } : undefined,
  });
/**
 * The uplink speed is set for every model of a series, even for BR8, whose template has no fibre
 * ports. To find out whether such ports exist, use the counts in the template.
 */
const brevan = switchOf('Brevan', Mbps1000);
const tamsel = switchOf('Tamsel', Gbps10);
const wendor = switchOf('Wendor', Gbps10);
const gateway = (variant: ApiDeviceTypeVariant, ports: PortTemplate): DeviceModelData => ({
  type: ApiDeviceType.Gateway,
  variant,
  ports,
  portSpeed: Mbps2500,
});

/**
 * These models are constants because their second revisions reuse them. The spread copies the
 * fields and adds `revisionOf`, so a change here applies to both revisions. The copy is shallow:
 * both revisions refer to the same `ports` and `poe` objects.
 */
const TM24 = tamsel(Switch24P, PORTS_24_FIBRE_4);
const TM24P = tamsel(Switch24P, PORTS_24_FIBRE_4, 240);
const TM48P = tamsel(Switch48P, PORTS_48_FIBRE_4, 480);

/** The models that the application supports. The cloud knows further models. */
export const DEVICE_MODELS: Readonly<Partial<Record<ApiDeviceModel, DeviceModelData>>> = {
  [ApiDeviceModel.VA52]: accessPoint(WIFI_5),
  [ApiDeviceModel.VA54]: accessPoint(WIFI_5),
  [ApiDeviceModel.VA62]: accessPoint(WIFI_6),
  [ApiDeviceModel.VA64]: accessPoint(WIFI_6, Mbps2500),
  [ApiDeviceModel.VA62E]: accessPoint(WIFI_6E, Mbps2500),
  [ApiDeviceModel.VA64E]: accessPoint(WIFI_6E, Mbps2500),
  [ApiDeviceModel.VA66E]: accessPoint({ ...WIFI_6E, radios: 3 }, Mbps2500),
  [ApiDeviceModel.VA54X]: { ...accessPoint(WIFI_5), isOutdoor: true },
  [ApiDeviceModel.VA64X]: { ...accessPoint(WIFI_6, Mbps2500), isOutdoor: true },
  [ApiDeviceModel.VA52W]: {
    ...accessPoint(WIFI_5),
    variant: AccessPoint4P,
    ports: WALL_PLATE_4,
    poe: { type: ApiPoeType.Poe, budgetInWatts: 13, portNumbers: [3] },
  },
  [ApiDeviceModel.VA62W]: {
    ...accessPoint(WIFI_6),
    variant: AccessPoint5P,
    ports: WALL_PLATE_5,
    poe: { type: ApiPoeType.Poe, budgetInWatts: 26, portNumbers: [1, 2] },
  },

  [ApiDeviceModel.BR8]: brevan(Switch8P, PORTS_8),
  [ApiDeviceModel.BR8P]: brevan(Switch8P, PORTS_8, 70),
  [ApiDeviceModel.BR24]: brevan(Switch24P, PORTS_24_FIBRE_2),
  [ApiDeviceModel.BR24P]: brevan(Switch24P, PORTS_24_FIBRE_2, 200),
  [ApiDeviceModel.BR48]: brevan(Switch48P, PORTS_48_FIBRE_4_JOINED),
  [ApiDeviceModel.BR48P]: brevan(Switch48P, PORTS_48_FIBRE_4_JOINED, 400),

  [ApiDeviceModel.TM8]: tamsel(Switch8P, PORTS_8_FIBRE_2),
  [ApiDeviceModel.TM8P]: tamsel(Switch8P, PORTS_8_FIBRE_2, 140),
  [ApiDeviceModel.TM24]: TM24,
  [ApiDeviceModel.TM24P]: TM24P,
  [ApiDeviceModel.TM24U]: tamsel(Switch24P, PORTS_24_FIBRE_4, 480, ApiPoeType.PoePlusPlus),
  [ApiDeviceModel.TM48]: tamsel(Switch48P, PORTS_48_FIBRE_4),
  [ApiDeviceModel.TM48P]: TM48P,
  [ApiDeviceModel.TM24R2]: { ...TM24, revisionOf: ApiDeviceModel.TM24 },
  [ApiDeviceModel.TM24PR2]: { ...TM24P, revisionOf: ApiDeviceModel.TM24P },
  [ApiDeviceModel.TM48PR2]: { ...TM48P, revisionOf: ApiDeviceModel.TM48P },

  [ApiDeviceModel.WN12P]: { ...wendor(Switch12P, PORTS_12_UPLINKS, 320, ApiPoeType.PoePlusPlus), portSpeed: Mbps2500 },
  [ApiDeviceModel.WN12F]: { ...wendor(Switch12PAgg, PORTS_12_AGGREGATION), portSpeed: Gbps10 },
  [ApiDeviceModel.WN24]: wendor(Switch24P, PORTS_24_UPLINKS),
  [ApiDeviceModel.WN24P]: wendor(Switch24P, PORTS_24_UPLINKS, 400),
  [ApiDeviceModel.WN48]: wendor(Switch48P, PORTS_48_UPLINKS),
  [ApiDeviceModel.WN48P]: wendor(Switch48P, PORTS_48_UPLINKS, 740),

  [ApiDeviceModel.VG4]: gateway(Gateway4P, GATEWAY_4),
  [ApiDeviceModel.VG5]: gateway(Gateway5P, GATEWAY_5),
};
