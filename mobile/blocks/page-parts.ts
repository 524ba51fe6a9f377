import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';

import { ButtonSquareComponent } from './button-square.component';
import { HeaderComponent } from './header.component';
import { PageHeaderComponent } from './page-header.component';
import { PendingStateComponent } from './pending-state.component';
import { SectionSeparatorComponent } from './section-separator.component';
import { WarningRowComponent } from './warning-row.component';

/**
 * The components that most pages use. A page loads only those that are in its template. Import this file by a relative
 * path: with `@mobile/…`, the compiler would expect this file to export each component as well.
 */
export const PAGE_PARTS = [
  ButtonSquareComponent,
  HeaderComponent,
  IonContent,
  PageHeaderComponent,
  PendingStateComponent,
  SectionSeparatorComponent,
  TranslatePipe,
  WarningRowComponent,
] as const;
