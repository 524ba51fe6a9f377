import { ListFilter } from '@common/core/list-filter';

import type { Alert } from './alert';

/** Navigation data for the page with the alerts of one device or stack. */
export interface AlertFilterDef {
  entityId: string;
  /** The translated text above the alerts, which names the device or stack. */
  filterEntity: string;
}

/** Filters the active alerts of one device or stack. */
export class AlertEntityFilter extends ListFilter<Alert> {
  constructor(readonly definition: AlertFilterDef) {
    const { entityId, filterEntity } = definition;
    super(
      ({ isActive, stackId, devicesData }) =>
        isActive && (stackId === entityId || devicesData.some(({ deviceId }) => deviceId === entityId)),
      filterEntity,
    );
  }
}
