import type { CountryEnum } from '@common/core/country-enum';

interface JoinNetworkValues {
  macAddresses?: string[];
  availableDeviceStackIds?: string[];
  gatewayId?: string;
}

/** A request to add devices and stacks to the site. */
export class JoinNetworkRequest {
  constructor(private readonly values: JoinNetworkValues = {}) {}

  prepareData() {
    const { macAddresses = [], availableDeviceStackIds = [], gatewayId } = this.values;
    return { macAddresses, availableDeviceStackIds, gatewayId };
  }
}

interface PotentialSiteValues {
  detectedDevices?: { prepareData(): object }[];
  regulatoryDomain?: CountryEnum;
  clonedSiteId?: string;
}

/** A request to check which of the detected devices can form a site. */
export class PotentialSiteRequest {
  constructor(private readonly values: PotentialSiteValues = {}) {}

  prepareData() {
    const { detectedDevices = [], regulatoryDomain, clonedSiteId } = this.values;
    return {
      detectedDevices: detectedDevices.map(device => device.prepareData()),
      regulatoryDomain: regulatoryDomain?.getApiId(),
      clonedSiteId,
    };
  }
}
