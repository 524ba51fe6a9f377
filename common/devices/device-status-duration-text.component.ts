import { Component, input } from '@angular/core';
import { Duration } from '@common/core/duration';
import { EnumBase } from '@common/core/enum-base';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslatePipe } from '@ngx-translate/core';

/** A device or a stack. */
export interface EntityWithStatus {
  statusInfo: {
    status: EnumBase;
    duration: Duration;
    operationalState: EnumBase;
    isOperationalStateDown: boolean;
  };
}

/** "Online for 3 days - Updating...": how long a device has been in its state. */
@Component({
  selector: 'lib-device-status-duration-text',
  imports: [ReplacePipe, TranslatePipe],
  host: { class: 'word-wrap' },
  template: `
    @let statusInfo = deviceEntity().statusInfo;
    @let status = { deviceStatus: statusInfo.status.getStr() | translate };
    {{ 'devices-list.text-duration.before' | translate | replace: status }}&nbsp;{{ statusInfo.duration.getFormattedStrEx(true) }}
    {{ 'devices-list.text-duration.after' | translate | replace: status }}
    @if (!statusInfo.isOperationalStateDown) {
      - {{ statusInfo.operationalState.getStr() | translate }}
    }
  `,
})
export class DeviceStatusDurationTextComponent {
  readonly deviceEntity = input.required<EntityWithStatus>();
}
