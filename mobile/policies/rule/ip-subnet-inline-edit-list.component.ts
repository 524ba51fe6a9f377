import { Component, inject, input } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonButton } from '@ionic/angular/ion-button';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslatePipe } from '@ngx-translate/core';

const TEXTS = 'policies.section-condition.traffic-control.ip-subnets';

/** An editable list of subnets. */
@Component({
  selector: 'app-policy-ip-subnet-inline-edit-list',
  imports: [InputFieldComponent, IonButton, ReactiveFormsModule, SelectBlockComponent, TranslatePipe],
  template: `
    @for (subnet of value; track $index) {
      @let text = subnet.getCIDRAddressStr();
      <div class="link-row">
        <div [class.description-grayed]="readonly()">{{ text }}</div>
        @if (!readonly()) {
          <ion-button
            fill="clear"
            [attr.aria-label]="'inline-edit-list.delete' | translate: { item: text }"
            (click)="deleteValue(subnet)"
            ><i slot="icon-only" aria-hidden="true" class="qv-trash"></i
          ></ion-button>
        }
      </div>
    }
    @if (canShowFormGroup()) {
      @let controls = formGroup.controls;
      <div class="row">
        <app-input-field
          [label]="texts + '.placeholder'"
          inputmode="ip-address"
          [bytesCounter]="false"
          [errorMsg]="getErrorStr(controls.ipAddress)"
          [formControl]="controls.ipAddress"
          (enter)="onAddValue()"
        />
        <app-select-block
          [label]="texts + '.label-subnet-mask'"
          [selectTitle]="texts + '.label-subnet-mask'"
          [formControl]="controls.subNetmask"
          [items]="netmaskItems"
        />
        <ion-button
          fill="clear"
          [attr.aria-label]="'inline-edit-list.add' | translate"
          [disabled]="formGroup.invalid"
          (click)="onAddValue()"
          ><i slot="icon-only" aria-hidden="true" class="qv-add"></i
        ></ion-button>
      </div>
    }
  `,
  styles: `
    .row {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: start;
      padding-inline: var(--qv-edge) calc(var(--qv-edge) - var(--qv-space-3));
    }
    app-input-field {
      grid-column: 1 / -1;
      margin-inline: 0 var(--qv-space-3);
    }
    app-select-block {
      margin-inline: 0;
    }
    .row ion-button {
      height: 60px;
      margin-block: var(--qv-space-2);
    }
    i {
      font-size: 1.375rem;
    }
  `,
})
export class IpSubnetInlineEditListComponent extends ValueAccessorBase<IpSubnet[]> {
  private readonly popoverController = inject(PopoverController);

  readonly listMaxSize = input(0);
  readonly readonly = input(false);

  protected readonly texts = TEXTS;
  protected readonly netmaskItems = NetmaskEnum.members
    .filter(mask => mask.getValue() > 0 && mask !== NetmaskEnum.singleIp)
    .toReversed()
    .map(value => ({ value, id: String(value.getId()), label: String(value.getId()) }));
  protected readonly formGroup = new FormGroup({
    ipAddress: new FormControl('', { nonNullable: true, validators: CustomValidators.getIpV4Validation() }),
    subNetmask: new FormControl(NetmaskEnum.defaultValue, { nonNullable: true }),
  });

  constructor() {
    super();
    // if the user leaves the page without tapping the add button, add the subnet that they have entered
    injectScreenVisibility().whileVisible(() => () => this.onAddValue());
  }

  protected canShowFormGroup() {
    return !this.readonly() && !!this.value && this.value.length < this.listMaxSize();
  }

  /** Adds the subnet that the user has entered, unless it is already in the list. */
  protected onAddValue() {
    if (this.formGroup.invalid || !this.value) return;
    const { ipAddress, subNetmask } = this.formGroup.getRawValue();
    const subnet = new IpSubnet(ipAddress.trim(), subNetmask);
    if (!this.value.some(other => other.isSameNetwork(subnet))) this.value = [...this.value, subnet];
    this.formGroup.reset();
  }

  protected async deleteValue(subnet: IpSubnet) {
    const message = {
      textTemplate: 'popup-confirm.delete-confirm',
      replace: { item: { text: subnet.getCIDRAddressStr(), isEntityName: true } },
    };
    const isConfirmed = await askPopup(this.popoverController, {
      title: 'popup-confirm.title',
      message,
      confirmKey: 'popup-confirm.button-delete',
    });
    if (isConfirmed) this.value = this.value?.filter(other => other !== subnet);
  }

  protected getErrorStr({ errors }: AbstractControl) {
    return CustomValidators.getErrorStr(errors);
  }
}
