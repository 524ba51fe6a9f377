import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonRouterLinkWithHref } from '@ionic/angular/ion-router-link';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';

import type { AnchorProps } from '../anchor-props';

export interface StaticFieldItem {
  text: string;
  anchorProps?: AnchorProps;
}

/** A read-only value below its label. */
@Component({
  selector: 'app-static-field',
  imports: [IonRouterLinkWithHref, IonSpinner, RouterLink, TranslatePipe],
  templateUrl: './static-field.component.html',
  styleUrl: './static-field.component.scss',
})
export class StaticFieldComponent {
  readonly text = input<string | null>('');
  readonly label = input('');
  readonly labelAsTitle = input<boolean>();
  readonly textAsAnchor = input<boolean>();
  readonly iconClassWithColor = input('');
  readonly loading = input<boolean>();
  readonly items = input<StaticFieldItem[]>();
}
