import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { HeaderOptions } from '@mobile/blocks/header.component';

import { PAGE_PARTS } from '../blocks/page-parts';

/**
 * The layout of account screens: a header with a back or close button and an optional help button, and the content in a
 * single column.
 */
@Component({
  selector: 'app-account-frame',
  imports: [PAGE_PARTS],
  encapsulation: ViewEncapsulation.None,
  template: `
    <header [id]="name() + '-header'">
      <app-header [headerOptions]="options()">
        @if (canClose()) {
          <button
            type="button"
            class="bar-button"
            left-side
            [id]="name() + '-back-button'"
            [attr.aria-label]="'global-common.close' | translate"
            (click)="close()"
          >
            <i aria-hidden="true" class="qv-close"></i>
          </button>
        }
        @if (help()) {
          <button
            type="button"
            class="bar-button"
            right-side
            [id]="name() + '-show-help-button'"
            [attr.aria-label]="'account-frame.help' | translate"
            (click)="showHelp()"
          >
            <i aria-hidden="true" class="qv-help-circled"></i>
          </button>
        }
      </app-header>
    </header>
    <ion-content [id]="name() + '-content'"
      ><div class="column"><ng-content /></div
    ></ion-content>
  `,
  styleUrl: './account-frame.component.scss',
})
export class AccountFrameComponent {
  private readonly navController = inject(NavController);

  /** Prefix of the element ids. */
  readonly name = input.required<string>();
  /** The URL of the help page, if there is one. */
  readonly help = input('');
  /** Shows a close button instead of the back button. */
  readonly canClose = input(false);
  readonly headerOptions = input<HeaderOptions>({});

  protected readonly options = computed(() => ({ hideBackButton: this.canClose(), ...this.headerOptions() }));

  protected close() {
    void this.navController.navigateRoot('/welcome');
  }

  protected showHelp() {
    void this.navController.navigateForward(this.help());
  }
}
