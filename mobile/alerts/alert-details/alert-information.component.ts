import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Alert } from '@common/alerts/alert';
import { AlertDeviceData } from '@common/alerts/alert-device-data';
import { AppLocale } from '@common/core/app-locale';
import { compareComparableNullsLast } from '@common/core/comparators';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { PluralService } from '@common/core/plural.service';
import { StaticFieldComponent, StaticFieldItem } from '@mobile/blocks/fields/static-field.component';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { NavigationEntityKind, NavigationService } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';

import { AlertsSourceService } from './alerts-source.service';

interface InformationField {
  id: string;
  label: string;
  text?: string;
  iconClassWithColor?: string;
  items?: StaticFieldItem[];
  /** Opens the page of the entity that the field names. */
  open?: () => void;
}

const DURATION_PARTS = 3;

/** The source of an alert and its times. */
@Component({
  selector: 'app-alert-information',
  imports: [StaticFieldComponent],
  template: `
    @for (field of fields(); track field.id) {
      <app-static-field
        [attr.data-testid]="field.id"
        [attr.role]="field.open ? 'link' : null"
        [attr.tabindex]="field.open ? 0 : null"
        [label]="field.label"
        [text]="field.text ?? ''"
        [items]="field.items"
        [iconClassWithColor]="field.iconClassWithColor ?? ''"
        [textAsAnchor]="!!field.open"
        (click)="field.open?.()"
        (keydown.enter)="field.open?.()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(9.5rem, 1fr));
    }
    app-static-field:nth-child(n + 3) {
      grid-column: 1 / -1;
    }
  `,
})
export class AlertInformationComponent {
  private readonly alertsSourceService = inject(AlertsSourceService);
  private readonly navigationService = inject(NavigationService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly translateService = inject(TranslateService);
  private readonly pluralService = inject(PluralService);
  private readonly language = toSignal(this.translateService.onLangChange);

  readonly alert = input.required<Alert>();

  protected readonly fields = computed((): InformationField[] => {
    this.language();
    const { severity, domainId, domainName, stackId, devicesData, raisedTime, clearedTime, duration } = this.alert();
    const { alertSourceName, alertSourceType, alertSourceId } = this.alertsSourceService.getAlertSourceRouting(
      this.alert(),
    );
    const seconds = duration?.getDurationInSecond();
    return [
      {
        id: 'alertSeverityField',
        label: 'security.threats.details.label-severity',
        text: severity.getStr(),
        iconClassWithColor: severity.getIconClassWithColor(),
      },
      {
        id: 'alertSourceField',
        label: 'alert-details.label-source',
        text: alertSourceName,
        open: this.getOpenAction(alertSourceType, alertSourceId),
      },
      ...(domainId
        ? [
            {
              id: 'alert-details-domain',
              label: 'alert-details.label-domain',
              text: domainName,
              open: this.getOpenAction(NavigationEntityKind.DOMAIN, domainId),
            },
          ]
        : []),
      ...(stackId && devicesData.length
        ? this.getMemberFields(stackId)
        : [
            {
              id: 'alert-details-reported',
              label: 'alert-details.label-reported',
              text: raisedTime.getFormattedDateTimeStr(),
            },
          ]),
      ...(clearedTime
        ? [
            {
              id: 'alert-details-cleared',
              label: 'alert-details.label-cleared',
              text: clearedTime.getFormattedDateTimeStr(),
            },
          ]
        : []),
      ...(seconds === undefined
        ? []
        : [
            {
              id: 'alert-details-elapsed-time',
              label: 'alert-details.label-elapsed-time',
              text: DateTimeFormatter.getHumanReadableDuration(seconds, this.pluralService, DURATION_PARTS),
            },
          ]),
    ];
  });

  private getMemberFields(stackId: string): InformationField[] {
    const { devicesData, raisedTime, isActive } = this.alert();
    const members = [...devicesData].sort((a, b) => compareComparableNullsLast(a.deviceStackRole, b.deviceStackRole));
    const anchorProps = isActive
      ? { routerLink: this.inventoryNavigationService.getDeviceStackDetailsPath(stackId) }
      : undefined;
    return [
      {
        id: 'alert-details-affected-members',
        label: 'alert-details.label-affected-members',
        items: members.map(member => ({
          text: this.withRole(member, member.deviceName || member.deviceId),
          anchorProps,
        })),
      },
      {
        id: 'alert-details-reported-members',
        label: 'alert-details.label-reported',
        items: members.map(member => ({
          text: this.withRole(member, (member.raisedTime ?? raisedTime).getFormattedDateTimeStr()),
        })),
      },
    ];
  }

  /** For example "(Conductor) Rack 1". */
  private withRole({ deviceStackRole }: AlertDeviceData, text = '') {
    return deviceStackRole
      ? AppLocale.inBrackets(this.translateService.instant(deviceStackRole.getStr()) as string, { after: text })
      : text;
  }

  /**
   * Returns a function that opens the page of an entity. Undefined for a cleared alert, because its entity may no
   * longer exist.
   */
  private getOpenAction(kind: NavigationEntityKind, id: string) {
    return this.alert().isActive && this.navigationService.hasEntityScreen(kind, id)
      ? () => this.navigationService.navigateToEntity(kind, id)
      : undefined;
  }
}
