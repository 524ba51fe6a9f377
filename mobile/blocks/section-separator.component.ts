/*
 * Renders a translated heading with projected content below it, and turns the heading into a
 * button if the section can be collapsed. A single three-state signal controls both: undefined
 * gives a plain heading with visible content, true an open section and false a closed one.
 */
import { Component, ElementRef, inject, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * The values are CSS classes, bound directly to the heading.
 */
export enum SectionTextStyle {
  Bold = 'font-weight-bold',
  Normal = 'font-weight-normal',
}

/** A section of a page with a heading. The user can collapse it if `isMoreOptionsExpanded` is set. */
@Component({
  selector: 'app-section-separator',
  imports: [TranslatePipe],
  template: `
    @if (isCollapsible()) {
      <h2 class="folds" [class]="textStyle()">
        <button type="button" [attr.aria-expanded]="isExpanded()" (click)="toggle()">
          <i aria-hidden="true" [class]="isExpanded() ? 'qv-carat-up' : 'qv-carat-down'"></i>{{ text() | translate }}
        </button>
      </h2>
    } @else {
      <h2 [class]="textStyle()">{{ text() | translate }}</h2>
    }
    @if (isExpanded() !== false) {
      <ng-content />
    }
  `,
  styleUrl: './section-separator.component.scss',
})
export class SectionSeparatorComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly text = input('');
  readonly textStyle = input(SectionTextStyle.Bold);
  /** Undefined: the user can't collapse the section. */
  readonly isMoreOptionsExpanded = input<boolean>();

  /**
   * Emits only when the user taps the heading, not when the parent changes the input.
   */
  readonly sectionChange = output<boolean>();

  /**
   * Follows the input but can be overwritten by `toggle`. The user's choice lasts until the input
   * changes to another value.
   */
  protected readonly isExpanded = linkedSignal(() => this.isMoreOptionsExpanded());

  protected isCollapsible() {
    return this.isExpanded() !== undefined;
  }

  protected toggle() {
    const isExpanded = !this.isExpanded();
    this.isExpanded.set(isExpanded);
    this.sectionChange.emit(isExpanded);
    // The delay lets the content be rendered first; before that, the section has only the height
    // of its heading to scroll to. Closing doesn't scroll.
    if (isExpanded) setTimeout(() => this.host.scrollIntoView({ behavior: 'smooth', block: 'start' }), 200);
  }
}
