import { inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { bodyOf, copyToEdit, rememberAsSaved } from '@common/backend/copy-to-edit';
import { HttpConstants } from '@common/backend/http-constants';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { deepEqual } from '@common/core/records';
import type { GuestPortalSettings } from '@common/guest-portal/guest-portal-settings';
import { GuestPortalSettingsDatasource } from '@common/guest-portal/guest-portal-settings.datasource';
import type { GuestPortalTypeEnum } from '@common/guest-portal/guest-portal-type-enum';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { SavedAsLeft } from '@mobile/shell/saved-as-left';
import { sharedByPages } from '@mobile/site/shared-by-pages';
import { firstValueFrom, timeout } from 'rxjs';

interface EditedPortal {
  settings: GuestPortalSettings;
  shownType: GuestPortalTypeEnum;
  /** Both pages as they were read. */
  pages: Record<string, unknown>;
}

/**
 * Holds the guest portal that the pages of its editor change together, and saves it once the editor is closed, whichever
 * way: there is no button for that.
 */
@Injectable()
export class CaptivePortalService {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly guestPortalDatasource = inject(GuestPortalSettingsDatasource);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly logger = inject(Logger);
  private readonly savedAsLeft = new SavedAsLeft<EditedPortal>('guest-portal.title', () => this.save());

  private edited?: EditedPortal;
  private sent?: unknown;
  /** What is incomplete is not saved. */
  isValid = false;

  /** Yields the copy to change. `shownType` stands in for a type that the site can't have, or that this version doesn't know. */
  setGuestPortalSettings(stored: GuestPortalSettings, shownType: GuestPortalTypeEnum) {
    const unsaved = this.savedAsLeft.unsaved.value;
    // what is typed now may be dropped
    this.edited = unsaved ? { ...unsaved, settings: copyToEdit(unsaved.settings) } : this.edit(stored, shownType);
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
    // whichever page is saved, only what was changed on it goes out
    rememberAsSaved(settings, { ...(bodyOf(settings) as object), ...pages });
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
    if (!hasChanged) this.savedAsLeft.unsaved.value = undefined;
    if (!hasChanged || deepEqual(body, this.sent)) return;
    this.sent = body;
    void this.send(this.edited);
  }

  /** Where the editor was, the networks tell of the portal too. */
  private async send(edited: EditedPortal) {
    const saving = firstValueFrom(this.guestPortalDatasource.update(edited.settings));
    const spinner = this.loadingSpinnerService.present('guest-portal.text-configuring', 0);
    try {
      await saving;
      this.savedAsLeft.unsaved.value = undefined;
      if (this.capabilitiesService.isGatewayConfigurationSupported)
        await firstValueFrom(
          this.wiredNetworkDatasource.forceRefreshObservable().pipe(timeout(HttpConstants.REQUEST_SHORT_TIMEOUT_MS)),
        ).catch(() => undefined);
    } catch (error) {
      this.logger.error(`Failed to save the guest portal: ${describeError(error)}`);
      this.savedAsLeft.keep(edited, error);
    }
    await spinner.catch(() => undefined);
    await this.loadingSpinnerService.dismiss();
  }
}

export const CAPTIVE_PORTAL_EDITOR = sharedByPages(CaptivePortalService);
