import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';

import { ButtonSquareComponent } from './button-square.component';
import { HeaderComponent } from './header.component';
import { PageHeaderComponent } from './page-header.component';
import { PendingStateComponent } from './pending-state.component';
import { SectionSeparatorComponent } from './section-separator.component';
import { WarningRowComponent } from './warning-row.component';

/**
 * What every page is built of: its bar, what it says about itself, what is wrong, its sections, the outline that stands there
 * until they are known, its foot with the way on, and the texts. A page loads only those that its template has. Import this
 * file by a relative path: of one that comes by `@mobile` the compiler expects that it exports each part itself.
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
