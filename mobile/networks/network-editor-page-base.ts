import { computed, DestroyRef, Directive, inject, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { CustomValidators, setInUse } from '@common/core/custom-validators';
import { NetworkValidators } from '@common/networks/network-validators';
import { WirelessNetworkConfig } from '@common/networks/wireless-network-config';
import { ApiSitePermission } from '@common/wire/access';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { LinkItem } from '@mobile/blocks/link-item-block.component';
import { DeletedElsewhere } from '@mobile/shell/deleted-elsewhere';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { networksOf } from '@mobile/site/network-edit-service-base';
import { NetworkService } from '@mobile/site/network.service';
import type { WiredNetworkService } from '@mobile/site/wired-network.service';
import type { WirelessNetworkService } from '@mobile/site/wireless-network.service';
import { TranslateService } from '@ngx-translate/core';
import { Observable, startWith } from 'rxjs';

/** A link to a sub-page, with a short description of its current setting. */
export interface OptionRow extends LinkItem {
  getDescription: () => string;
}

/**
 * Base class of the editors of wired and wireless networks. All pages of an editor share one copy of the network.
 * "Done" saves the copy; leaving in any other way discards it.
 */
@Directive()
export abstract class NetworkEditorPageBase implements OnInit {
  protected readonly capabilities = inject(CapabilitiesService);
  protected readonly permissions = inject(PermissionsService);
  protected readonly networkService = inject(NetworkService);
  protected readonly translateService = inject(TranslateService);
  protected readonly route = inject(ActivatedRoute);
  private readonly destroyRef = inject(DestroyRef);
  private readonly deletedElsewhere = new DeletedElsewhere();
  private readonly screen = injectScreenVisibility();

  protected readonly networkMaxLength = WirelessNetworkConfig.NETWORK_NAME_MAX_LENGTH;
  protected readonly networkPskMaxLength = WirelessNetworkConfig.NETWORK_PSK_MAX_LENGTH;
  protected readonly networkTopology = this.capabilities.networkTopology;
  private readonly shownFields = new Map<AbstractControl, (isShown: boolean) => void>();

  protected abstract readonly networkBaseService: WiredNetworkService | WirelessNetworkService;
  abstract readonly networkForm: FormGroup;

  protected readonly headerOptions = computed(() => this.getHeader());
  /** Whether the copy differs from the stored network. */
  changeDetected = false;
  protected moreOptions: OptionRow[] = [];

  /** Saves the network. Asks for confirmation first if the change affects other networks or their clients. */
  protected abstract updateNetwork(): Promise<void>;
  /** Returns the request that saves the copy. */
  protected abstract saveNetworkConfig(): Observable<unknown>;
  /** Returns the translation key of the title for an existing network. */
  protected abstract getTitle(): string;

  ngOnInit() {
    this.screen.whileVisible(() =>
      this.networkService
        .getWiredNetworkContainerPeriodically()
        .pipe(startWith(this.networkService.getCachedWiredNetworkContainer()))
        .subscribe(container => container && this.checkDeletion(networksOf(container))),
    );
  }

  get networkId() {
    return this.networkBaseService.network.id;
  }

  get isNewNetwork() {
    return !this.networkId;
  }

  applyChanges() {
    if (this.isNewNetwork) void this.performNetworkConfiguration();
    else void this.updateNetwork();
  }

  verifyChanges() {
    this.changeDetected = this.networkBaseService.hasChanges();
  }

  /** Saves the network. After a failure, checks whether another user has taken the name or the VLAN meanwhile. */
  protected async performNetworkConfiguration() {
    const isSaved = await this.networkBaseService.save(this.saveNetworkConfig());
    const validate = () => {
      for (const control of Object.values(this.networkForm.controls))
        control.updateValueAndValidity({ emitEvent: false });
    };
    if (!isSaved)
      this.networkService
        .getWiredNetworkListOnce()
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe({ next: validate, error: () => undefined });
  }

  protected isPermitted(permission: ApiSitePermission) {
    return this.permissions.has(permission);
  }

  private checkDeletion(networks: readonly { id: string }[]) {
    const { originalNetwork, backTo } = this.networkBaseService;
    this.deletedElsewhere.check({
      isListed: networks.some(({ id }) => id === originalNetwork.id),
      name: originalNetwork.getName(),
      hasChanges: this.networkBaseService.hasChanges(),
      backTo,
    });
  }

  private getHeader(): HeaderOptions {
    const { backTo, isMoreActions, moreMenuItems } = this.networkBaseService;
    return {
      headerTitleKey: this.isNewNetwork ? 'network-overview.title-create-network' : this.getTitle(),
      backButtonDefaultHref: backTo,
      hasAlertsButton: !this.isNewNetwork,
      moreMenuOptions: { canShowOptions: isMoreActions, menuItems: moreMenuItems },
      onDiscardChanges: () => void this.networkBaseService.discard(),
    };
  }

  protected getErrorStr(name: string, isManagement = false): string {
    const control = this.networkForm.get(name);
    const key = control?.errors && this.findErrorKey(name, control, isManagement);
    return key ? this.translateService.instant(key, TEXT_VALUES) : '';
  }

  protected addOption(
    path: string,
    icon: string,
    label: string,
    description: string | (() => string),
    testId = `${path}-link`,
  ) {
    const getDescription = typeof description === 'string' ? () => description : description;
    this.moreOptions.push({
      testId,
      icon,
      label,
      getDescription,
      anchorProps: { routerLink: [path], relativeTo: this.route },
    });
  }

  protected getAnchor(text: string, path: string) {
    return { text, anchorProps: { routerLink: [path], relativeTo: this.route } };
  }

  /**
   * Calls `write` each time the user changes the field. Unchanged fields aren't written, so they keep their stored
   * values.
   */
  protected bindControl<T>(control: FormControl<T>, write: (value: T) => void) {
    control.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(value => {
      write(value);
      this.verifyChanges();
    });
  }

  /**
   * Like `bindControl`, for a field that `show` can hide. `restore` is called when the input of a hidden field must not
   * be saved: it writes the stored value back into the network. The input is written again when the field is visible.
   */
  protected bindHideableControl<T>(control: FormControl<T>, write: (value: T) => void, restore: () => void) {
    this.bindControl(control, write);
    this.shownFields.set(control, isSaved => (isSaved ? write(control.value) : restore()));
  }

  /**
   * Shows the field only if it is needed. If an existing network is switched off, needed fields are hidden too, but
   * their valid input is still saved.
   */
  protected show(control: AbstractControl, isNeeded = true) {
    const isShown = isNeeded && (this.isNewNetwork || this.networkBaseService.network.active);
    if (control.enabled === isShown) return;
    const isSaved = isNeeded && !control.invalid;
    setInUse(control, isShown);
    this.shownFields.get(control)?.(isShown || isSaved);
  }

  /**
   * Restores the spaces at the start and the end of the stored name, which the input field removes. Saving the name
   * without these spaces would rename the network, and its clients would no longer find it.
   */
  protected keepStoredSpaces(text: string, stored = '') {
    return text === stored.trim() ? stored : text;
  }

  private findErrorKey(name: string, control: AbstractControl, isManagement: boolean) {
    switch (name) {
      case 'name':
        return NetworkValidators.getNetworkNameErrorStr(control.errors);
      case 'preSharedKey':
        return NetworkValidators.getPreSharedKeyErrorStr(control.errors);
      case 'primaryRadiusServerHost':
        return NetworkValidators.getRadiusHostErrorStr(control, this.capabilities.isRadiusServerByHostnameSupported);
      case 'primaryRadiusSharedSecret':
        return NetworkValidators.getRadiusSharedSecretErrorStr(control.errors);
      case 'vlanId':
        return NetworkValidators.getVlanIdErrorStr(control.errors, isManagement);
      default:
        return CustomValidators.getErrorStr(control.errors);
    }
  }
}

const TEXT_VALUES = {
  minLength: WirelessNetworkConfig.NETWORK_PSK_MIN_LENGTH,
  reservedVlanRangeMin: WirelessNetworkConfig.NETWORK_VLAN_ID_RESERVED_RANGE_MIN_VALUE,
  reservedVlanRangeMax: WirelessNetworkConfig.NETWORK_VLAN_ID_RESERVED_RANGE_MAX_VALUE,
};
