import { Routes } from '@angular/router';

/** The pages of the power schedule, which the user can open from the device list and from a port. */
export const powerScheduleRoutes: Routes = [
  { path: '', loadComponent: () => import('./power-schedule.page').then(m => m.PowerSchedulePage) },
  {
    path: 'power-schedule-variable-day/:dayId',
    loadComponent: () => import('./power-schedule-variable-day.page').then(m => m.PowerScheduleVariableDayPage),
  },
  {
    path: 'power-schedule-port-assignment',
    loadComponent: () => import('./power-schedule-port-assignment.page').then(m => m.PowerSchedulePortAssignmentPage),
  },
];
