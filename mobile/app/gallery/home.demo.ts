import { Component } from '@angular/core';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { CarouselComponent } from '@mobile/blocks/carousel.component';
import { HomeTileComponent, HomeTileOptions } from '@mobile/blocks/home/home-tile.component';

const PICTURES = '/assets/img/home-page';
const counts = [2, 3, 31].map((count, severityValue) => ({
  count,
  severityValue,
  iconClass: [HealthSeverityEnum.POOR, HealthSeverityEnum.FAIR, HealthSeverityEnum.GOOD][
    severityValue
  ].getIconClassWithColor(),
}));

const TILES: Omit<HomeTileOptions, 'onClick'>[][] = [
  [
    {
      id: 'a',
      icon: 'qv-cluster',
      label: 'Online Devices',
      backgroundImage: `${PICTURES}/inventory.png`,
      statusBreakdown: counts,
      contents: [{ id: '1', count: 12, totalCount: 345 }],
    },
    {
      id: 'b',
      icon: 'qv-client',
      label: 'Verbundene Clients',
      backgroundImage: `${PICTURES}/clients.png`,
      statusBreakdown: counts,
      contents: [
        { id: '1', count: 1822, icon: 'qv-wireless' },
        { id: '2', count: 178, icon: 'qv-wire' },
      ],
    },
    {
      id: 'c',
      icon: 'qv-applications',
      label: 'Figures to come',
      backgroundImage: `${PICTURES}/applications.png`,
      contents: [],
    },
    {
      id: 'd',
      icon: 'qv-old-lock',
      label: '',
      backgroundImage: `${PICTURES}/threats.png`,
      contents: [{ id: '1', count: '', label: 'security.threats.text-threat-management-disabled' }],
    },
  ],
  [
    {
      id: 'e',
      icon: 'qv-applications',
      label: 'Transferred in 24hrs',
      backgroundImage: `${PICTURES}/applications.png`,
      contents: [{ id: '1', count: '1.23', units: 'TB' }],
    },
  ],
];

@Component({
  selector: 'app-home-demo',
  imports: [CarouselComponent, HomeTileComponent],
  template: `
    <app-carousel [pageCount]="pages.length">
      @for (page of pages; track $index) {
        <div class="page">
          @for (tile of page; track tile.id) {
            <app-home-tile [tileOptions]="tile" />
          }
        </div>
      }
    </app-carousel>
  `,
  styles: `
    .page {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--qv-space-3);
      padding: var(--qv-space-4);
    }
  `,
})
export default class HomeDemo {
  protected readonly pages = TILES.map(page => page.map((tile): HomeTileOptions => ({ ...tile, onClick: () => {} })));
}
