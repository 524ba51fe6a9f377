import { ReactiveFormsModule } from '@angular/forms';
import { InlineEditListComponent } from '@mobile/blocks/fields/inline-edit-list.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { RadiusServerFieldsComponent } from '../radius-server-fields.component';
import { CaptivePortalPreviewComponent } from './captive-portal-preview.component';
import { SocialLoginSelectorComponent } from './social-login-selector.component';

/** The imports for the template that both editors of the guest portal share. */
export const CAPTIVE_PORTAL_EDITOR_BLOCKS = [
  PAGE_PARTS,
  CaptivePortalPreviewComponent,
  InlineEditListComponent,
  InputFieldComponent,
  LinkItemBlockComponent,
  RadioGroupBlockComponent,
  RadiusServerFieldsComponent,
  ReactiveFormsModule,
  SelectBlockComponent,
  SocialLoginSelectorComponent,
  SubBannerComponent,
  ToggleBlockComponent,
] as const;
