import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { ColorPickerComponent } from '@mobile/blocks/fields/color-picker.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { InputSliderSelectComponent } from '@mobile/blocks/fields/input-slider-select.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { TranslatePipe } from '@ngx-translate/core';

/** What the template of these pages is made of. */
export const CAPTIVE_PORTAL_PART_BLOCKS = [
  ColorPickerComponent,
  HeaderComponent,
  InputFieldComponent,
  InputSliderSelectComponent,
  IonContent,
  ReactiveFormsModule,
  SelectBlockComponent,
  TranslatePipe,
] as const;
