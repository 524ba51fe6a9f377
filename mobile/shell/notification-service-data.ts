import { Injectable } from '@angular/core';

export interface ShownNotification {
  site_id?: string;
  alert_id?: string;
  title?: string;
  text?: string;
}

/** The notification that the toast shows. */
@Injectable({ providedIn: 'root' })
export class NotificationServiceData {
  notification?: ShownNotification;
}
