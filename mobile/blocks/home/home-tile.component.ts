import { Component, computed, input } from '@angular/core';
import { FontResizeTextComponent } from '@mobile/blocks/font-resize-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { StatusBreakdownComponent, StatusBreakdownItem } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe } from '@ngx-translate/core';

/** A number on a tile, such as the number of connected clients. */
export interface HomeTileContent {
  id: string;
  count: number | string;
  totalCount?: number;
  icon?: string;
  /** Translation key of the icon's meaning, for screen readers. */
  iconLabel?: string;
  units?: string;
  /** Translation key of a text below the number. */
  label?: string;
}

export interface HomeTileOptions {
  id: string;
  icon: string;
  /** The translated text, not a translation key. */
  label: string;
  backgroundImage: string;
  statusBreakdown?: StatusBreakdownItem[];
  /** Empty while the numbers are being loaded. */
  contents: HomeTileContent[];
  onClick: () => void;
}

/** Numbers with more characters than this get a smaller font if they don't fit on the tile. */
export const THRESHOLD_TEXT_RESIZE = 6;

/**
 * A tile of the home screen. It shows the most important numbers of an area, for example of the networks. A tap opens
 * that area.
 */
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
