import { Component, computed, input } from '@angular/core';
import { TracerouteHop } from '@common/connectivity-test/connectivity-test';
import { formatLatency, rateLatency } from '@common/connectivity-test/connectivity-test-display';
import { PingReplyResultEnum } from '@common/wire/connectivity-test';
import { TranslatePipe } from '@ngx-translate/core';

/** The routers on the route, with their response times. */
@Component({
  selector: 'lib-traceroute-result',
  imports: [TranslatePipe],
  template: `
    <table>
      @for (hop of hops(); track $index) {
        <tr>
          @if (!hop.ipAddress) {
            <td colspan="3" class="description-grayed">{{ 'connectivity-test.unknown-router' | translate }}</td>
          } @else {
            <td>{{ hop.ipAddress }}</td>
            <td class="time {{ hop.rating }}">
              {{ hop.duration || ('connectivity-test.request-timeout' | translate) }}
            </td>
            <td class="track"><span class="meter {{ hop.rating }}" [style.width]="hop.width"></span></td>
          }
        </tr>
      }
    </table>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--qv-space-2) var(--qv-space-4);
    }
    table {
      width: 100%;
      border-collapse: collapse;
    }
    tr {
      height: 2.75rem;
      border-top: 1px solid var(--qv-line);
    }
    td {
      padding: 0;
    }
    .time {
      padding-inline: var(--qv-space-2) var(--qv-space-3);
      text-align: end;
      white-space: nowrap;
    }
    .time.good {
      color: var(--qv-muted);
    }
    .time.fair {
      font-weight: var(--qv-bold);
    }
    .time.poor {
      color: var(--qv-poor-text);
      font-weight: var(--qv-bold);
    }
    .track {
      width: 38%;
    }
    .track::before {
      display: block;
      height: 14px;
      margin-bottom: -14px;
      background: var(--qv-well);
      content: '';
    }
    .meter {
      position: relative;
      display: block;
      box-sizing: border-box;
      min-width: 4px;
      height: 14px;
      border: 1px solid;
    }
    .meter.good {
      border-color: var(--qv-good-edge);
      background: var(--qv-good);
    }
    .meter.fair {
      border-color: var(--qv-fair-edge);
      background: var(--qv-fair);
    }
    .meter.poor {
      border-color: var(--qv-poor-edge);
      background: var(--qv-poor);
    }
  `,
})
export class TracerouteResultComponent {
  readonly tracerouteTest = input<{ hopHistory: TracerouteHop[] }>();

  protected readonly hops = computed(() => {
    const hops = this.tracerouteTest()?.hopHistory ?? [];
    const hasResponded = ({ ipAddress, result }: TracerouteHop) =>
      !!ipAddress && result !== PingReplyResultEnum.TIMEOUT;
    const longest = Math.max(0, ...hops.filter(hasResponded).map(({ responseTimeInMs }) => responseTimeInMs));
    return hops.map(hop => {
      const { ipAddress, responseTimeInMs } = hop;
      if (!hasResponded(hop)) return { ipAddress, duration: '', rating: 'poor', width: '100%' };
      const width = longest ? `${((responseTimeInMs / longest) * 100).toPrecision(3)}%` : '0%';
      return {
        ipAddress,
        duration: formatLatency(responseTimeInMs),
        rating: String(rateLatency(responseTimeInMs).getApiId()),
        width,
      };
    });
  });
}
