import { ReactiveFormsModule } from '@angular/forms';
import { ColorPickerComponent } from '@mobile/blocks/fields/color-picker.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { InputSliderSelectComponent } from '@mobile/blocks/fields/input-slider-select.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The imports for the template of the pages that edit a part of the guest portal. */
export const CAPTIVE_PORTAL_PART_BLOCKS = [
  PAGE_PARTS,
  ColorPickerComponent,
  InputFieldComponent,
  InputSliderSelectComponent,
  ReactiveFormsModule,
  SelectBlockComponent,
] as const;
