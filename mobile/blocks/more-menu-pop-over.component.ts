import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '@mobile/shell/popover-controller';

import { moveInMenu } from './move-by-keys';

export interface MoreMenuItem {
  id: string | number;
  /** The translated text, not a translation key. */
  label: string;
  icon?: string;
  isSelected?: boolean;
  route?: string | unknown[];
  routeOptions?: Parameters<NavController['navigateForward']>[1];
  onClick?: () => void;
}

let isOpening = false;

/** Opens a menu at the tapped element. Returns the selected item, or undefined if the user closes the menu. */
export async function showMoreMenu(popoverController: PopoverController, items: MoreMenuItem[], event: Event) {
  // a double tap opens only one menu
  if (isOpening) return undefined;
  isOpening = true;
  let popover: HTMLIonPopoverElement;
  try {
    popover = await popoverController.create({ component: MoreMenuPopOverComponent, componentProps: { items }, event });
    popover.addEventListener('keydown', moveInMenu);
    await popover.present();
  } finally {
    isOpening = false;
  }
  return (await popover.onWillDismiss<MoreMenuItem>()).data;
}

/** A menu in a popover. `showMoreMenu` opens it. */
@Component({
  selector: 'app-more-menu-pop-over',
  template: `
    <ul role="list" class="rows">
      @for (item of items(); track item.id) {
        <li>
          <button
            type="button"
            class="plain-row"
            [id]="item.id"
            [attr.aria-current]="item.isSelected || null"
            (click)="choose(item)"
          >
            @if (item.icon) {
              <i aria-hidden="true" [class]="item.icon"></i>
            }
            <div [class.selected]="item.isSelected">{{ item.label }}</div>
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    .selected {
      color: var(--qv-accent);
      font-weight: var(--qv-bold);
    }
  `,
})
export class MoreMenuPopOverComponent {
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);

  readonly items = input<MoreMenuItem[]>([]);
  private isChosen = false;

  protected async choose(item: MoreMenuItem) {
    if (this.isChosen) return;
    this.isChosen = true;
    if (item.route) await this.navController.navigateForward(item.route as string, item.routeOptions);
    else item.onClick?.();
    // the navigation may already have closed the menu
    await this.popoverController.dismiss(item).catch(() => false);
  }
}
