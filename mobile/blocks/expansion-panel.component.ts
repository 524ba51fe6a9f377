import { Component, ElementRef, inject, input, linkedSignal, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';

import { showUnfolded } from './after-frame';

@Component({
  selector: 'app-expansion-panel',
  imports: [IonItem, IonLabel],
  host: { '[class.expanded]': 'isExpanded()' },
  template: `
    <ion-item button lines="none" [detail]="false" [attr.aria-expanded]="isExpanded()" (click)="toggle()">
      @if (titleIconClass()) {
        <i slot="start" aria-hidden="true" [class]="titleIconClass()"></i>
      }
      <ion-label>{{ titleText() }}</ion-label>
      @if (!hideToggle()) {
        <i slot="end" aria-hidden="true" [class]="isExpanded() ? 'qv-carat-up' : 'qv-carat-down'"></i>
      }
    </ion-item>
    @if (isExpanded()) {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    ion-label {
      font-weight: var(--qv-bold);
    }
    [slot='end'] {
      color: var(--qv-accent);
      font-size: 1.25rem;
    }
  `,
})
export class ExpansionPanelComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly titleIconClass = input<string>();
  /** Translated already. */
  readonly titleText = input('');
  readonly expanded = input<boolean>();
  readonly hideToggle = input<boolean>();

  readonly panelToggle = output<boolean>();

  protected readonly isExpanded = linkedSignal(() => Boolean(this.expanded()));

  protected toggle() {
    this.isExpanded.update(isExpanded => !isExpanded);
    this.panelToggle.emit(this.isExpanded());
    if (this.isExpanded()) showUnfolded(this.host);
  }
}

/** Holds panels, with lines between them. */
@Component({
  selector: 'app-expansion-panel-list',
  imports: [IonList],
  template: '<ion-list lines="none"><ng-content /></ion-list>',
  styles: `
    :host {
      display: block;
    }
    ::ng-deep app-expansion-panel + app-expansion-panel {
      border-top: 1px solid var(--qv-line);
    }
  `,
})
export class ExpansionPanelListComponent {}
