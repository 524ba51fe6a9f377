import { Component, ElementRef, inject, input, linkedSignal, output } from '@angular/core';

import { scrollToExpanded } from './after-frame';

@Component({
  selector: 'app-expansion-panel',
  host: { style: 'display: block', '[class.expanded]': 'isExpanded()' },
  template: `
    <button type="button" class="link-row text-bold" [attr.aria-expanded]="isExpanded()" (click)="toggle()">
      @if (titleIconClass()) {
        <i aria-hidden="true" [class]="titleIconClass()"></i>
      }
      <div>{{ titleText() }}</div>
      @if (!hideToggle()) {
        <i aria-hidden="true" [class]="isExpanded() ? 'qv-carat-up' : 'qv-carat-down'"></i>
      }
    </button>
    @if (isExpanded()) {
      <ng-content />
    }
  `,
})
export class ExpansionPanelComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly titleIconClass = input<string>();
  /** The translated text, not a translation key. */
  readonly titleText = input('');
  readonly expanded = input<boolean>();
  readonly hideToggle = input<boolean>();

  readonly panelToggle = output<boolean>();

  protected readonly isExpanded = linkedSignal(() => Boolean(this.expanded()));

  protected toggle() {
    this.isExpanded.update(isExpanded => !isExpanded);
    this.panelToggle.emit(this.isExpanded());
    if (this.isExpanded()) scrollToExpanded(this.host);
  }
}

/** A list of expansion panels, separated by lines. */
@Component({
  selector: 'app-expansion-panel-list',
  host: { style: 'display: block' },
  template: '<ng-content />',
  styles: `
    ::ng-deep app-expansion-panel + app-expansion-panel {
      border-top: 1px solid var(--qv-line);
    }
  `,
})
export class ExpansionPanelListComponent {}
