import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  Input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToggle } from '@ionic/angular/ion-toggle';
import type { ToggleCustomEvent } from '@ionic/core/components';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { afterFrame } from '../after-frame';
import { showPopup } from '../popups.component';
import { ReadonlyControlDirective } from './readonly-control.directive';

let instances = 0;

/** A row with a toggle. Disabling the form control has no effect: use the input `disabled`. */
@Component({
  selector: 'app-toggle-block',
  imports: [IonItem, IonToggle, NgTemplateOutlet, ReadonlyControlDirective, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  templateUrl: './toggle-block.component.html',
  styleUrl: './choices.scss',
})
export class ToggleBlockComponent extends ValueAccessorBase<boolean> {
  private readonly popoverController = inject(PopoverController);
  private readonly element = viewChild.required(IonToggle, { read: ElementRef<HTMLElement> });

  readonly label = input('');
  readonly icon = input<string>();
  /** Translation key of a text between the label and the toggle. */
  readonly additionalText = input<string>();
  readonly descriptiveLabel = input<string>();
  readonly descriptiveEmphasisLabel = input<string>();
  readonly disabled = input(false);
  /** Translation key of the reason why the toggle is disabled. */
  readonly disabledReason = input<string>();
  /** `secondary` for a row that depends on the row above it. */
  readonly type = input<string>();
  readonly readonly = input(false);

  /** For a toggle outside a form. */
  @Input() set checked(isOn: boolean | null | undefined) {
    this.writeValue(isOn);
  }

  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly change = output<boolean>();
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly toggle = output<boolean>();

  // IDs of the texts that screen readers read after the label
  protected readonly additionalTextId = `toggle-additional-text-${++instances}`;
  protected readonly explanationId = `toggle-explanation-${instances}`;
  protected readonly isHelpOffered = computed(() => this.disabled() && !!this.disabledReason());

  constructor() {
    super();
    afterNextRender(() => {
      const { nativeElement } = this.element();
      // wait until Ionic has created the toggle: it would move the attribute to a hidden element
      afterFrame(() =>
        nativeElement.setAttribute('aria-describedby', `${this.additionalTextId} ${this.explanationId}`),
      );
    });
  }

  override writeValue(isOn?: boolean | null) {
    super.writeValue(isOn || false);
  }

  protected choose({ detail, target }: ToggleCustomEvent) {
    const isOn = detail.checked;
    if (isOn === this.value) return;
    this.value = isOn;
    this.change.emit(isOn);
    this.toggle.emit(isOn);
    // a listener may have reverted the value
    target.checked = !!this.value;
  }

  protected explain() {
    void showPopup(this.popoverController, {
      message: this.disabledReason(),
      buttonItems: [{ text: 'popup-confirm.button-ok' }],
    });
  }
}
