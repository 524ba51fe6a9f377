import { Component, computed, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { ClientTypeEnum } from '@common/clients/client-type-enum';
import { TranslatePipe } from '@ngx-translate/core';

import { LandingPageDatasource } from './landing-page.datasource';

/**
 * Displays the number of wireless clients and the number of wired clients. Hides a number if the site has no networks
 * of this type.
 */
@Component({
  selector: 'lib-clients-per-type-counter',
  imports: [TranslatePipe],
  template: `
    <span>{{ 'devices-topology.label-clients' | translate }}</span>
    @for (counter of counters(); track counter.type) {
      <button
        type="button"
        [class.link-text]="counter.count"
        [disabled]="!counter.count"
        (click)="clientCounterClick.emit(counter.type)"
      >
        <i [class]="counter.icon" role="img" [attr.aria-label]="counter.type.getStr() | translate"></i>
        {{ counter.count }}
      </button>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: var(--qv-space-2);
    }
    button {
      display: inline-flex;
      align-items: center;
      justify-content: center;
      gap: var(--qv-space-1);
      min-width: var(--qv-touch);
      min-height: var(--qv-touch);
      border: 0;
      background: none;
      font: inherit;
    }
    :disabled {
      color: inherit;
    }
  `,
})
export class ClientsPerTypeCounterComponent {
  readonly clientCounterClick = output<ClientTypeEnum>();

  private readonly reply = toSignal(inject(LandingPageDatasource).getPeriodicallyNonNull());

  protected readonly counters = computed(() => {
    const site = this.reply()?.getLandingPage();
    const topology = site?.getNetworkTopology();
    return [
      {
        type: ClientTypeEnum.WIRELESS,
        icon: 'qv-old-radios',
        count: site?.wirelessClientsCount,
        isHidden: topology === NetworkTopologyEnum.WIRED,
      },
      {
        type: ClientTypeEnum.WIRED,
        icon: 'qv-wire',
        count: site?.wiredClientsCount,
        isHidden: topology === NetworkTopologyEnum.WIRELESS,
      },
    ].filter(({ isHidden }) => !isHidden);
  });
}
