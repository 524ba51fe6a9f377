import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRouterLink } from '@ionic/angular/ion-router-link';
import { TranslatePipe } from '@ngx-translate/core';

import type { AnchorProps } from './anchor-props';

/** A link of a page that is shown by such a row. */
export interface LinkItem {
  testId: string;
  icon: string;
  /** A key. */
  label: string;
  anchorProps: AnchorProps;
}

/** A row that leads to another page. Without a target the page handles the tap on the row itself. */
@Component({
  selector: 'app-link-item-block',
  imports: [IonItem, IonLabel, IonRouterLink, NgTemplateOutlet, RouterLink, TranslatePipe],
  template: `
    @if (anchorProps(); as anchor) {
      <ion-item button lines="none" [detail]="false" [attr.data-testid]="testId()" [routerLink]="anchor.routerLink" [relativeTo]="anchor.relativeTo ?? null" [queryParams]="anchor.queryParams">
        <ng-container [ngTemplateOutlet]="row" />
      </ion-item>
    } @else {
      <ion-item lines="none" [button]="!readonly()" [detail]="false" [attr.data-testid]="testId()">
        <ng-container [ngTemplateOutlet]="row" />
      </ion-item>
    }
    <ng-template #row>
      @if (iconName()) {
        <i slot="start" aria-hidden="true" [class]="iconName()"></i>
      }
      <ion-label>
        <div class="text-bold">{{ label() | translate }}</div>
        @if (descriptiveLabel()) {
          <p class="description-grayed">{{ descriptiveLabel() | translate }}</p>
        }
        <ng-content />
      </ion-label>
      @if (!readonly()) {
        <i slot="end" aria-hidden="true" class="qv-carat-right"></i>
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 0;
    }
  `,
})
export class LinkItemBlockComponent {
  readonly iconName = input<string>();
  readonly label = input('');
  readonly descriptiveLabel = input<string | null>();
  readonly readonly = input<boolean>();
  readonly anchorProps = input<AnchorProps>();
  readonly testId = input<string>();
}
