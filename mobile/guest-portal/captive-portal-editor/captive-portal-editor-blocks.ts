import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { InlineEditListComponent } from '@mobile/blocks/fields/inline-edit-list.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { PendingStateComponent } from '@mobile/blocks/pending-state.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { TranslatePipe } from '@ngx-translate/core';

import { RadiusServerFieldsComponent } from '../radius-server-fields.component';
import { CaptivePortalPreviewComponent } from './captive-portal-preview.component';
import { SocialLoginSelectorComponent } from './social-login-selector.component';

/** What the template of both editors is made of. */
export const CAPTIVE_PORTAL_EDITOR_BLOCKS = [
  CaptivePortalPreviewComponent,
  HeaderComponent,
  InlineEditListComponent,
  InputFieldComponent,
  IonContent,
  LinkItemBlockComponent,
  PendingStateComponent,
  RadioGroupBlockComponent,
  RadiusServerFieldsComponent,
  ReactiveFormsModule,
  SectionSeparatorComponent,
  SelectBlockComponent,
  SocialLoginSelectorComponent,
  SubBannerComponent,
  ToggleBlockComponent,
  TranslatePipe,
  WarningRowComponent,
] as const;
