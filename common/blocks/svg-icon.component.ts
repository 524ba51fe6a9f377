import { Component, computed, input } from '@angular/core';
import type { SvgIconName } from '@common/core/svg-icon-name';

const WIDTHS = { xsmall: 0.75, small: 1, medium: 1.5, large: 3 };

/**
 * An icon from the SVG files in `assets/icons`. Its name can contain a size, such as `_small_`; the default is medium.
 * Screen readers skip the icon, because the text next to the icon says the same.
 */
@Component({
  selector: 'lib-svg-icon',
  template: `
    <svg aria-hidden="true" [class.dark-theme]="isDark()" [style.width.rem]="width()" [style.height.rem]="width()">
      <use [attr.href]="address()" />
    </svg>
  `,
  styles: ':host { display: inline-flex; vertical-align: -0.125em; }',
})
export class SvgIconComponent {
  readonly name = input.required<SvgIconName>();

  protected readonly isDark = computed(() => this.name().startsWith('dark_'));
  protected readonly width = computed(
    () => WIDTHS[(/_(xsmall|small|large)_/.exec(this.name())?.[1] ?? 'medium') as keyof typeof WIDTHS],
  );
  protected readonly address = computed(() => {
    const name = this.name().replace(/^dark_/, '');
    const family = name.startsWith('ui_controls') ? 'ui_controls' : name.split('_')[0];
    return `assets/icons/${family}.svg#${name}`;
  });
}
