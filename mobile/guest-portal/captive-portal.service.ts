import { inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { bodyOf, copyToEdit, markAsSaved } from '@common/backend/copy-to-edit';
import { HttpConstants } from '@common/backend/http-constants';
import { deepEqual } from '@common/core/records';
import type { GuestPortalSettings } from '@common/guest-portal/guest-portal-settings';
import { GuestPortalSettingsDatasource } from '@common/guest-portal/guest-portal-settings.datasource';
import type { GuestPortalTypeEnum } from '@common/guest-portal/guest-portal-type-enum';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { SaveOnLeave } from '@mobile/shell/save-on-leave';
import { sharedByPages } from '@mobile/site/shared-by-pages';
import { firstValueFrom, timeout } from 'rxjs';

interface EditedPortal {
  settings: GuestPortalSettings;
  shownType: GuestPortalTypeEnum;
  /** The settings of both portal types, as loaded. */
  pages: Record<string, unknown>;
}

/**
 * Contains the copy of the guest portal that all pages of the editor change. The editor has no "Done" button: changes
 * are saved when the user leaves it in any way.
 */
@Injectable()
export class CaptivePortalService {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly guestPortalDatasource = inject(GuestPortalSettingsDatasource);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly saveOnLeave = new SaveOnLeave<GuestPortalSettings>('guest-portal.title', () => this.save());

  private edited?: EditedPortal;
  private sent?: unknown;
  /** Invalid settings aren't saved. */
  isValid = false;

  /**
   * Returns the copy to edit. `shownType` is the type of portal that the editor displays. It differs from the stored
   * type if the site or this version of the application doesn't support that type.
   */
  setGuestPortalSettings(stored: GuestPortalSettings, shownType: GuestPortalTypeEnum) {
    const edited = this.edit(stored, shownType);
    this.edited = { ...edited, settings: this.saveOnLeave.resume(edited.settings) };
    return this.edited.settings;
  }

  getGuestPortalSettings() {
    return this.edited?.settings;
  }

  private edit(stored: GuestPortalSettings, shownType: GuestPortalTypeEnum): EditedPortal {
    const settings = copyToEdit(stored);
    const parts = {
      internalAckPageSettings: stored.internalAckPageSettings.prepareData(),
      externalPageSettings: stored.externalPageSettings.prepareData(),
    };
    const pages = bodyOf({ prepareData: () => parts }) as Record<string, unknown>;
    // Sets the baseline: only settings that differ from it are saved. `bodyOf` returns only the settings of the current
    // portal type. Add those of both types, because the user can change the type.
    markAsSaved(settings, { ...(bodyOf(settings) as object), ...pages });
    settings.guestPortalType = shownType;
    return { settings, shownType, pages };
  }

  private save() {
    if (!this.edited || !this.isValid) return;
    const { settings, shownType, pages } = this.edited;
    const body = bodyOf(settings) as Record<string, unknown>;
    const hasChanged =
      settings.guestPortalType !== shownType ||
      Object.keys(pages).some(page => page in body && !deepEqual(body[page], pages[page]));
    if (!hasChanged) this.saveOnLeave.discardUnsaved();
    if (!hasChanged || deepEqual(body, this.sent)) return;
    this.sent = body;
    void this.send(this.edited);
  }

  /** Saves the portal, and then reloads the networks, because they contain the state of the portal. */
  private async send(edited: EditedPortal) {
    const saving = firstValueFrom(this.guestPortalDatasource.update(edited.settings));
    const spinner = this.loadingSpinnerService.present('guest-portal.text-configuring', 0);
    try {
      await saving;
      this.saveOnLeave.discardUnsaved();
      if (this.capabilitiesService.isGatewayConfigurationSupported)
        await firstValueFrom(
          this.wiredNetworkDatasource.forceRefreshObservable().pipe(timeout(HttpConstants.REQUEST_SHORT_TIMEOUT_MS)),
        ).catch(() => undefined);
    } catch (error) {
      this.saveOnLeave.keep(edited.settings, error);
    }
    await spinner.catch(() => undefined);
    await this.loadingSpinnerService.dismiss();
  }
}

export const CAPTIVE_PORTAL_EDITOR = sharedByPages(CaptivePortalService);
