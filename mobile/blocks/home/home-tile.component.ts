import { Component, computed, input } from '@angular/core';
import { FontResizeTextComponent } from '@mobile/blocks/font-resize-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { StatusBreakdownComponent, StatusBreakdownItem } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe } from '@ngx-translate/core';

/** One figure. */
export interface HomeTileContent {
  id: string;
  count: number | string;
  totalCount?: number;
  icon?: string;
  /** Key of what the icon says, for those who don't see it. */
  iconLabel?: string;
  units?: string;
  /** Key of a text below the figure. */
  label?: string;
}

export interface HomeTileOptions {
  id: string;
  icon: string;
  /** Translated already. */
  label: string;
  backgroundImage: string;
  statusBreakdown?: StatusBreakdownItem[];
  /** Empty while the figures are being worked out. */
  contents: HomeTileContent[];
  onClick: () => void;
}

/** A longer text has to shrink. */
export const THRESHOLD_TEXT_RESIZE = 6;

/** A part of the site at a glance, and the way into it. */
@Component({
  selector: 'app-home-tile',
  imports: [FontResizeTextComponent, LoadingSpinnerComponent, StatusBreakdownComponent, TranslatePipe],
  templateUrl: './home-tile.component.html',
  styleUrl: './home-tile.component.scss',
})
export class HomeTileComponent {
  readonly tileOptions = input<HomeTileOptions>();

  protected readonly figures = computed(() =>
    (this.tileOptions()?.contents ?? []).map(content => {
      const text = `${content.count}${content.totalCount ? `/${content.totalCount}` : ''}`;
      return { ...content, text, isResizable: text.length > THRESHOLD_TEXT_RESIZE };
    }),
  );
}
