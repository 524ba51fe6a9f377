import { Component, DestroyRef, inject, input, OnInit, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { CustomValidators } from '@common/core/custom-validators';
import { NasIpOriginModeEnum } from '@common/guest-portal/nas-ip-origin-mode-enum';
import type { NasIpSettings } from '@common/networks/nas-settings';
import { NetworkValidators } from '@common/networks/network-validators';
import { ReservedIpSubnetsDatasource } from '@common/networks/reserved-ip-subnets.datasource';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { TranslatePipe } from '@ngx-translate/core';
import { Subscription } from 'rxjs';

/**
 * Selects whether RADIUS requests come from each device's own address or from a single address for the site. Modifies
 * the settings in place.
 */
@Component({
  selector: 'app-nas-ip',
  imports: [InputFieldComponent, RadioGroupBlockComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <p class="ion-padding-horizontal ion-padding-top">{{ 'nas-ip.description' | translate }}</p>
    @if (capabilities.isNasIpAddressAssignmentSupported) {
      <form [formGroup]="nasIpForm">
        <app-radio-group-block formControlName="nasIpOriginMode" [radioItems]="items" [readonly]="readonly()">
          <ng-template let-value="value">
            @if (value === singleIp) {
              <app-input-field
                label="nas-ip.label-nas-ip-address"
                inputmode="ip-address"
                [errorMsg]="getErrorStr()"
                [readonly]="readonly()"
                [formControl]="nasIpForm.controls.nasIpAddress"
              />
            }
          </ng-template>
        </app-radio-group-block>
      </form>
    }
  `,
})
export class NasIpComponent implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly reservedIpSubnetsDatasource = inject(ReservedIpSubnetsDatasource);
  protected readonly capabilities = inject(CapabilitiesService);

  readonly radiusNasSettings = input.required<NasIpSettings>();
  readonly readonly = input(false);
  readonly validForm = output<boolean>();

  protected readonly singleIp = NasIpOriginModeEnum.SINGLE_IP.id;
  protected readonly items: RadioItem[] = NasIpOriginModeEnum.members.map(member => ({
    id: member.id as string,
    value: member.id,
    label: member.getStr(),
    descriptiveLabel: member.getDescription(),
  }));
  protected readonly nasIpForm = new FormGroup({
    nasIpOriginMode: new FormControl('', { nonNullable: true }),
    nasIpAddress: new FormControl<string | null>(null),
  });
  private reading?: Subscription;

  ngOnInit() {
    const settings = this.radiusNasSettings();
    const { nasIpOriginMode, nasIpAddress } = this.nasIpForm.controls;
    this.nasIpForm.setValue({
      nasIpOriginMode: NasIpOriginModeEnum.getIdFromValue(settings.useNasIpAddress) as string,
      nasIpAddress: settings.nasIpAddress,
    });
    if (settings.useNasIpAddress) this.setNasIpAddressValidator();
    this.nasIpForm.statusChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      settings.useNasIpAddress = nasIpOriginMode.value === this.singleIp;
      settings.nasIpAddress = nasIpAddress.value;
      this.validForm.emit(this.nasIpForm.valid);
    });
    nasIpOriginMode.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(mode => {
      if (mode === this.singleIp) this.setNasIpAddressValidator();
      else this.clearNasIpAddressValidator();
    });
  }

  protected getErrorStr() {
    return NetworkValidators.getNasIpAddressErrorStr(this.nasIpForm.controls.nasIpAddress.errors);
  }

  /**
   * Validates the format of the address. After the reserved subnets have loaded, also checks that the address is in a
   * management subnet and isn't used by a device. If the subnets can't be loaded, only the server checks this.
   */
  private setNasIpAddressValidator() {
    const { nasIpAddress } = this.nasIpForm.controls;
    CustomValidators.setIpV4Validation(nasIpAddress);
    this.reading?.unsubscribe();
    this.reading = this.reservedIpSubnetsDatasource
      .getOnce({ handleError: true })
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: ({ reservedIpSubnets }) =>
          CustomValidators.setIpV4Validation(
            nasIpAddress,
            NetworkValidators.getNasIpAddressValidator(reservedIpSubnets),
          ),
        error: () => {},
      });
  }

  private clearNasIpAddressValidator() {
    this.reading?.unsubscribe();
    CustomValidators.unsetFormControlValidation(this.nasIpForm.controls.nasIpAddress);
  }
}
