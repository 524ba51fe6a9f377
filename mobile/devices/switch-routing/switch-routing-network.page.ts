import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { bodyOf, copyToEdit } from '@common/backend/copy-to-edit';
import { CustomValidators, setInUse } from '@common/core/custom-validators';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { deepEqual } from '@common/core/records';
import { defaultEntityLabel } from '@common/core/texts';
import { FormItemDef } from '@common/forms/form-item-def';
import { NetworkValidators } from '@common/networks/network-validators';
import { ReservedIpSubnets } from '@common/networks/reserved-ip-subnets';
import { RoutingModeEnum } from '@common/networks/routing-mode-enum';
import { SubnetConfig } from '@common/networks/subnet-config';
import { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { NetworkService } from '@mobile/site/network.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Configures whether a switch routes the traffic of a network, and the IP address of the switch in that network. */
@Component({
  selector: 'app-switch-routing-network',
  imports: [
    PAGE_PARTS,
    InputFieldComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    SelectBlockComponent,
    ToggleBlockComponent,
  ],
  template: `
    <header id="switch-routing-network-page-header">
      <app-header
        [headerOptions]="headerOptions"
        [editionStatus]="{ isEdited, isValid: form.valid }"
        (applyChanges)="save()"
      />
    </header>
    <ion-content id="switch-routing-network-page-content">
      <form [formGroup]="form" (submit)="$event.preventDefault()">
        <app-section-separator [text]="network.name">
          <app-toggle-block
            id="switch-routing-enabled-toggle"
            label="routing.allow-routing-between-networks-label"
            [readonly]="!canUpdate()"
            formControlName="isRoutingEnabled"
          />
          @if (form.controls.isRoutingEnabled.value) {
            <app-radio-group-block [radioItems]="modes" [readonly]="!canUpdate()" formControlName="mode" />
            @if (form.controls.address.enabled) {
              <div class="ion-padding-horizontal">
                <app-input-field
                  label="routing.network-ip-label"
                  inputmode="ip-address"
                  [errorMsg]="getError() | translate"
                  [readonly]="!canUpdate()"
                  formControlName="address"
                />
                <app-select-block
                  label="routing.subnet-mask-label"
                  [items]="masks"
                  [readonly]="!canUpdate()"
                  formControlName="mask"
                />
              </div>
            }
          }
        </app-section-separator>
      </form>
    </ion-content>
  `,
})
export class SwitchRoutingNetworkPage {
  private readonly networkService = inject(NetworkService);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly submitService = inject(SubmitService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.NetworkUpdateAll);

  protected readonly headerOptions = {
    headerTitleKey: 'routing.title',
    backButtonDefaultHref: `${inject(InventoryNavigationService).getDeviceEntityDetailsPathFromDeviceEntity(inject(InventoryService).getCurrentDeviceEntitySummary()!)}/switch-routing`,
    hasAlertsButton: true,
  };
  private readonly translateService = inject(TranslateService);
  protected readonly modes = RoutingModeEnum.members.map(mode => ({
    id: mode.getId() as string,
    value: mode,
    label: mode.isStatic() ? mode.getStr() : defaultEntityLabel(this.translateService, mode.getStr()),
    descriptiveLabel: mode.getDescription(),
  }));
  protected readonly masks: FormItemDef<NetmaskEnum>[];
  protected readonly form: FormGroup<{
    isRoutingEnabled: FormControl<boolean>;
    mode: FormControl<RoutingModeEnum>;
    address: FormControl<string>;
    mask: FormControl<NetmaskEnum>;
  }>;
  protected readonly network: WiredNetworkEntity;
  protected isEdited = false;
  private readonly storedSubnet?: SubnetConfig;

  constructor() {
    // the guard has loaded the networks
    const { wiredNetworkId } = inject(ActivatedRoute).snapshot.params;
    const networks = this.networkService.getWiredNetworkList()!;
    this.network = copyToEdit(networks.find(({ id }) => id === wiredNetworkId)!);

    const { isIpRoutingEnabled, ipRoutingConfig } = this.network;
    this.storedSubnet = ipRoutingConfig.staticSubnet;
    const mask = ipRoutingConfig.staticSubnetMask ?? NetmaskEnum.defaultValue;
    const offered = NetmaskEnum.getDefaultScopeList();
    this.masks = (offered.includes(mask) ? offered : [...offered, mask]).map(value => ({
      value,
      label: value.getApiId(),
    }));
    this.form = inject(NonNullableFormBuilder).group({
      isRoutingEnabled: isIpRoutingEnabled,
      mode: RoutingModeEnum.fromIsStaticValue(ipRoutingConfig.isStatic),
      address: ipRoutingConfig.staticIpAddress?.getIpAddress() ?? '',
      mask,
    });
    const others = networks.flatMap(({ id, ipRoutingState }) =>
      id !== wiredNetworkId && ipRoutingState ? ipRoutingState.prepareData() : [],
    );
    const reserved = new ReservedIpSubnets({ configuredLocalDhcpSubnets: others });
    const validate = ({ value }: AbstractControl<string>) =>
      NetworkValidators.validateIpSubnetForSwitchRouting(value, this.form.controls.mask.value.getApiId(), reserved);
    this.form.controls.address.setValidators(CustomValidators.getIpV4Validation(validate));
    this.checkAddress();
    const unchanged = bodyOf(this.network);
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      this.checkAddress();
      this.writeToNetwork();
      this.isEdited = this.form.invalid || !deepEqual(bodyOf(this.network), unchanged);
    });
  }

  protected getError() {
    return NetworkValidators.getIpSubnetForSwitchRoutingErrorStr(this.form.controls.address.errors);
  }

  protected save() {
    void this.submitService.submitAndGoBack({
      request: this.wiredNetworkDatasource.update(this.network),
      message: 'network-overview.text-configuring',
      reload: () => this.networkService.getWiredNetworkListOnce(),
      name: this.network.name,
      failure: 'routing.failed',
      backTo: this.headerOptions.backButtonDefaultHref,
    });
  }

  /** Shows the address only if it is required, and validates it again, because a new mask can make it invalid. */
  private checkAddress() {
    const { isRoutingEnabled, mode, address } = this.form.controls;
    setInUse(address, isRoutingEnabled.value && mode.value.isStatic());
  }

  private writeToNetwork() {
    const { isRoutingEnabled, mode, address, mask } = this.form.controls;
    const { ipRoutingConfig } = this.network;
    this.network.isIpRoutingEnabled = isRoutingEnabled.value;
    ipRoutingConfig.isStatic = mode.value.isStatic();
    // if the address is hidden, the network keeps its static subnet, so that the user can switch back to it later
    if (address.enabled)
      ipRoutingConfig.staticSubnet = address.valid
        ? SubnetConfig.ipSubnet(address.value, mask.value)
        : this.storedSubnet;
  }
}
