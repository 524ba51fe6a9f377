import { Component, effect, ElementRef, inject, input, output } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { afterFrame, scrollToCentre } from './after-frame';
import { moveAmongTabs } from './move-by-keys';

export interface NavigationTab {
  id: string;
  /** The translated text, not a translation key. */
  text?: string;
  /** Translation key of the accessible name, for tabs that show only an icon and a number. */
  name?: string;
  iconClass?: string;
  route?: string;
  routeOptions?: Parameters<NavController['navigateRoot']>[1];
}

/** Tabs at the top of a page that open other pages. The page sets `selectedTabId`: a tap doesn't change it. */
@Component({
  selector: 'app-navigation-tabs',
  imports: [TranslatePipe],
  host: { '(keydown)': 'moveAmongTabs($event)' },
  // Plain buttons, because Ionic's would take longer to draw than the rest of the header.
  template: `
    <div role="tablist">
      @for (tab of selectTabs(); track tab.id) {
        @let isSelected = tab.id === selectedTabId();
        <button
          type="button"
          role="tab"
          [id]="tab.id"
          [attr.aria-selected]="isSelected"
          [attr.aria-label]="tab.name && (tab.name | translate) + ' ' + tab.text"
          [class]="isSelected ? 'menu-bar-icon-selected' : 'menu-bar-icon'"
          (click)="select(tab)"
        >
          @if (tab.iconClass) {
            <i aria-hidden="true" [class]="tab.iconClass"></i>
          }
          {{ tab.text }}
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      hyphens: auto;
    }
    div {
      display: flex;
      overflow-x: auto;
      scrollbar-width: none;
      background: var(--qv-background);
    }
    button {
      display: flex;
      flex: 1 0 0;
      align-items: center;
      justify-content: center;
      gap: var(--qv-space-2);
      min-width: min-content;
      min-height: var(--qv-touch);
      padding: 0 var(--qv-space-1);
      border-bottom: 3px solid transparent;
      color: var(--qv-muted);
      font-size: var(--qv-text-body);
      font-weight: var(--qv-bold);
    }
    .menu-bar-icon-selected {
      border-color: var(--qv-accent);
      color: var(--qv-accent);
    }
    button:active {
      background: var(--qv-accent-wash);
    }
    button:focus-visible {
      outline-offset: -4px;
    }
    i {
      font-size: 1.5rem;
    }
  `,
})
export class NavigationTabsComponent {
  private readonly navController = inject(NavController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly selectTabs = input<NavigationTab[]>([]);
  readonly selectedTabId = input<string>();

  readonly changeSelectedTab = output<NavigationTab>();

  protected readonly moveAmongTabs = moveAmongTabs;

  constructor() {
    effect(() => {
      const id = this.selectedTabId();
      afterFrame(() => scrollToCentre(this.host.firstElementChild!, this.host.querySelector(`[id="${id}"]`)));
    });
  }

  protected select(tab: NavigationTab) {
    if (tab.id === this.selectedTabId()) return;
    this.changeSelectedTab.emit(tab);
    if (tab.route) void this.navController.navigateRoot(tab.route, tab.routeOptions);
  }
}
