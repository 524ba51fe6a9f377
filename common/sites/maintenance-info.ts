export interface MaintenanceRecord {
  newUpdateVersion?: string;
  partialUpdate?: boolean;
}

/** What is known of the software of a site's devices. */
export class MaintenanceInfo {
  readonly newUpdateVersion?: string;
  /** Only some of the devices need the new version. */
  readonly partialUpdate: boolean;

  constructor(record: MaintenanceRecord = {}) {
    this.newUpdateVersion = record.newUpdateVersion;
    this.partialUpdate = record.partialUpdate ?? false;
  }

  get isNewSoftwareAvailable() {
    return !!this.newUpdateVersion;
  }
}
