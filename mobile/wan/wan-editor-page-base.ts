import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DependenciesService } from '@common/forms/dependencies.service';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import type { WanConfig } from '@common/wan/wan-config';
import type { WanContainer } from '@common/wan/wan-container';
import { WanForm } from '@common/wan/wan-form';
import { WanDatasource } from '@common/wan/wan.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { SubmitOptions, SubmitService } from '@mobile/shell/submit.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { TranslateService } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';

import { NetworksListFormEditService } from './wan-editor';

/**
 * Base class of the editors for new and existing internet connections. The sub-pages share the form, which "Done"
 * saves.
 */
@Directive()
export abstract class WanEditorPageBase {
  protected readonly wanDatasource = inject(WanDatasource);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly permissions = inject(PermissionsService);
  private readonly submitService = inject(SubmitService);
  protected readonly translateService = inject(TranslateService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly edition = inject(NetworksListFormEditService);

  protected readonly backTo = sitePath(
    this.selectedSiteService.getSelectedId(),
    'tabs',
    'network',
    NetworksRoutePathEnum.WAN,
  );

  protected abstract saveChanges(wan: WanConfig): void;

  /** Undefined until the connections have loaded. */
  get editForm(): WanForm | undefined {
    return this.edition.formEditable;
  }

  applyChanges() {
    this.edition.onFormSubmit();
  }

  discardChanges() {
    return this.submitService.leave(this.backTo);
  }

  getIpAssignmentDescription(): string {
    const { ipAddressAssignment } = this.editForm!.stepConnectivityControls;
    return this.translateService.instant(ipAddressAssignment.controls.ipAssignmentScheme.value.getStr());
  }

  getNetworkAssignmentDescription(): string {
    const { metaData, stepAssignNetworkControls } = this.editForm!;
    const { portNumber, vlanTagged } = stepAssignNetworkControls.wanAssignmentPort.value;
    const tagging: string = this.translateService.instant(
      vlanTagged ? 'ethernet-port-tagging-enum.TAGGED.str' : 'ethernet-port-tagging-enum.UNTAGGED.str',
    );
    const port = metaData.advancedGatewaySummary?.config.findEthernetPort(portNumber);
    if (!port) return tagging;
    const portName = port.portLabel || port.portNumber;
    return this.translateService.instant('wans.details.tagging-on-port', { tagging, portName });
  }

  /**
   * Returns the key of an error message if the IP address settings are invalid. Empty until the user has tried to save.
   */
  getIpAssignmentError(): string {
    const { ipAddressAssignment } = this.editForm!.stepConnectivityControls;
    return ipAddressAssignment.invalid && ipAddressAssignment.touched ? 'wans.details.ip-assignment-error' : '';
  }

  protected initForm(container: WanContainer, wan?: WanConfig) {
    const permission = wan ? ApiSitePermission.NetworkUpdateAll : ApiSitePermission.NetworkCreateAll;
    const isReadonly = () => !this.permissions.has(permission);
    const form = this.edition.init(new WanForm(this.dependenciesService, { wan, container, isReadonly }));
    form.saveChanges = changed => this.saveChanges(changed);
  }

  protected async send(options: Pick<SubmitOptions, 'request' | 'name' | 'failure'>) {
    const isDone = await this.submitService.submitAndGoBack({
      ...options,
      message: 'network-overview.text-configuring',
      // the response with the networks also contains the VLANs that the WANs use
      reload: () =>
        forkJoin([this.wanDatasource.forceRefreshObservable(), this.wiredNetworkDatasource.forceRefreshObservable()]),
      backTo: this.backTo,
    });
    if (!isDone)
      this.wanDatasource
        .getOnce()
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe({ next: container => this.editForm?.checkTaken(container), error: () => undefined });
  }
}
