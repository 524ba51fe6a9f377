import { afterRenderEffect, Component, ElementRef, inject, input, output, viewChild } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { NavController } from '@ionic/angular/nav-controller';

import { afterFrame, centreInRow } from './after-frame';

export interface NavigationTab {
  id: string;
  /** Translated already. */
  text?: string;
  iconClass?: string;
  route?: string;
  routeOptions?: Parameters<NavController['navigateRoot']>[1];
}

/** Tabs at the top of a page that lead to other pages. The page moves the selection by setting the selected tab's id. */
@Component({
  selector: 'app-navigation-tabs',
  imports: [IonLabel, IonSegment, IonSegmentButton],
  template: `
    <ion-segment mode="md" [swipeGesture]="false" [value]="selectedTabId()" (ionChange)="select($event.detail.value)">
      @for (tab of selectTabs(); track tab.id) {
        <ion-segment-button mode="md" layout="icon-start" [id]="tab.id" [value]="tab.id" [class]="tab.id === selectedTabId() ? 'menu-bar-icon-selected' : 'menu-bar-icon'">
          @if (tab.iconClass) {
            <i aria-hidden="true" [class]="tab.iconClass"></i>
          }
          @if (tab.text) {
            <ion-label>{{ tab.text }}</ion-label>
          }
        </ion-segment-button>
      }
    </ion-segment>
  `,
  styles: `
    :host {
      display: block;
    }
    /* not the kit's own way to scroll, which measures the page before it is drawn */
    ion-segment {
      grid-auto-columns: minmax(min-content, 1fr);
      width: auto;
      overflow-x: auto;
      scrollbar-width: none;
      background: var(--qv-background);
    }
    ion-segment-button {
      --color: var(--qv-muted);
      --color-checked: var(--qv-accent);
      --indicator-color: var(--qv-accent);
      --indicator-height: 3px;
      --ripple-color: transparent;
      flex: 1 0 auto;
      max-width: none;
      min-height: var(--qv-touch);
      font-size: var(--qv-text-body);
      font-weight: var(--qv-bold);
      letter-spacing: 0;
      text-transform: none;
    }
    ion-segment-button:active {
      background: var(--qv-accent-wash);
    }
    i {
      font-size: 1.5rem;
    }
    i + ion-label {
      margin-inline-start: var(--qv-space-2);
    }
  `,
})
export class NavigationTabsComponent {
  private readonly navController = inject(NavController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly segment = viewChild.required(IonSegment);

  readonly selectTabs = input<NavigationTab[]>([]);
  readonly selectedTabId = input<string>();

  readonly changeSelectedTab = output<NavigationTab>();

  constructor() {
    afterRenderEffect(() => {
      const id = this.selectedTabId();
      afterFrame(() => centreInRow(this.host.firstElementChild!, this.host.querySelector(`[id="${id}"]`)));
    });
  }

  protected select(id: unknown) {
    const tab = this.selectTabs().find(one => one.id === id);
    if (!tab || id === this.selectedTabId()) return;
    this.changeSelectedTab.emit(tab);
    if (tab.route) void this.navController.navigateRoot(tab.route, tab.routeOptions);
    setTimeout(() => (this.segment().value = this.selectedTabId()));
  }
}
