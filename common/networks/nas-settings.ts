interface NasIpBody {
  useNasIpAddress?: boolean;
  nasIpAddress?: string | null;
}

/**
 * The source address of RADIUS requests: either each device uses its own address, or all devices use `nasIpAddress`.
 */
export class NasIpSettings {
  useNasIpAddress = false;
  nasIpAddress: string | null = null;

  constructor(body?: NasIpBody) {
    this.copy(body);
  }

  copy(body?: NasIpBody) {
    this.useNasIpAddress = body?.useNasIpAddress ?? false;
    this.nasIpAddress = body?.nasIpAddress ?? null;
  }

  prepareData() {
    return { useNasIpAddress: this.useNasIpAddress, nasIpAddress: this.nasIpAddress };
  }
}

interface NasIdentifierBody {
  useNasIdentifier?: boolean;
  nasIdentifier?: string;
}

export class NasIdentifierSettings {
  useNasIdentifier: boolean;
  nasIdentifier: string;

  constructor(body?: NasIdentifierBody) {
    this.useNasIdentifier = body?.useNasIdentifier ?? false;
    this.nasIdentifier = body?.nasIdentifier ?? '';
  }

  prepareData() {
    return { useNasIdentifier: this.useNasIdentifier, nasIdentifier: this.nasIdentifier };
  }
}
