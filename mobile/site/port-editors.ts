import { PortManagementService } from './port-management.service';
import { PowerScheduleService } from './power-schedule.service';
import { sharedByPages } from './shared-by-pages';

// Each open editor has its own services: a link on the page of a port can open the editor of another port above the
// first.

export const PORT_EDITOR = sharedByPages(PortManagementService);
/**
 * The editor of the power schedule. Port pages that lead to the schedule also list it in their `providers`, so that all
 * these pages edit the same copy.
 */
export const POWER_SCHEDULE_EDITOR = sharedByPages(PowerScheduleService);
