import { PortManagementService } from './port-management.service';
import { PowerScheduleService } from './power-schedule.service';
import { sharedByPages } from './shared-by-pages';

// A link on the page of one port can lead to that of another, above the first.

export const PORT_EDITOR = sharedByPages(PortManagementService);
/** The pages of a port open it too, for those of the schedule that lie below them. */
export const POWER_SCHEDULE_EDITOR = sharedByPages(PowerScheduleService);
