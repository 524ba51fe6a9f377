import { ListFilter } from '@common/core/list-filter';

import type { Alert } from './alert';

/** What a screen hands over with the way to the alerts of one device or stack. */
export interface AlertFilterDef {
  entityId: string;
  /** Stands above the alerts. */
  filterEntity: string;
}

/** Keeps the active alerts of a stack, or of a device. */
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
