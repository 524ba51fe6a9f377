import { Component } from '@angular/core';
import { Alert } from '@common/alerts/alert';
import { AlertStatusComponent } from '@mobile/blocks/alert-status.component';

const alert = (severity: string, stackId?: string) =>
  new Alert({ id: severity, type: 'deviceDown', severity, alertTypeProperties: { stackId } });

@Component({
  selector: 'app-alert-status-demo',
  imports: [AlertStatusComponent],
  template: `
    <app-alert-status [alert]="major" />
    <app-alert-status [alert]="minor" [hasMultipleMostSevereAlert]="true" />
    <app-alert-status [alert]="info" [hasMultipleMostSevereAlert]="true" />
  `,
})
export default class AlertStatusDemo {
  protected readonly major = alert('major');
  protected readonly minor = alert('minor', 'stack');
  protected readonly info = alert('info');
}
