import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, Input, output, ViewEncapsulation } from '@angular/core';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToggle } from '@ionic/angular/ion-toggle';
import type { ToggleCustomEvent } from '@ionic/core/components';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { showPopup } from '../popups.component';
import { ReadonlyControlDirective } from './readonly-control.directive';

/** A row that is on or off. Only its own input disables it, not the form. */
@Component({
  selector: 'app-toggle-block',
  imports: [IonItem, IonToggle, NgTemplateOutlet, ReadonlyControlDirective, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  templateUrl: './toggle-block.component.html',
  styleUrl: './choices.scss',
})
export class ToggleBlockComponent extends ValueAccessorBase<boolean> {
  private readonly popoverController = inject(PopoverController);

  readonly label = input('');
  readonly icon = input<string>();
  /** Stands before the switch. */
  readonly additionalText = input<string>();
  readonly descriptiveLabel = input<string>();
  readonly descriptiveEmphasisLabel = input<string>();
  readonly disabled = input(false);
  /** Key of the text that tells why nothing can be switched. */
  readonly disabledReason = input<string>();
  /** `secondary` for a row that depends on the one above. */
  readonly type = input<string>();
  readonly readonly = input(false);

  /** For a switch outside a form. */
  @Input() set checked(isOn: boolean | null | undefined) {
    this.writeValue(isOn);
  }

  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly change = output<boolean>();
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly toggle = output<boolean>();

  protected readonly isHelpOffered = computed(() => this.disabled() && !!this.disabledReason());

  override writeValue(isOn?: boolean | null) {
    super.writeValue(isOn || false);
  }

  protected choose({ detail, target }: ToggleCustomEvent) {
    const isOn = detail.checked;
    if (isOn === this.value) return;
    this.value = isOn;
    this.change.emit(isOn);
    this.toggle.emit(isOn);
    // who listens may have taken it back
    target.checked = !!this.value;
  }

  protected explain() {
    void showPopup(this.popoverController, {
      message: this.disabledReason(),
      buttonItems: [{ text: 'popup-confirm.button-ok' }],
    });
  }
}
