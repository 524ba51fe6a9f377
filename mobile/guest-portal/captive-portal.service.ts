import { inject, Injectable, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { bodyOf, copyToEdit, rememberAsSaved } from '@common/backend/copy-to-edit';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { deepEqual } from '@common/core/records';
import type { GuestPortalSettings } from '@common/guest-portal/guest-portal-settings';
import { GuestPortalSettingsDatasource } from '@common/guest-portal/guest-portal-settings.datasource';
import type { GuestPortalTypeEnum } from '@common/guest-portal/guest-portal-type-enum';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { sharedByPages } from '@mobile/site/shared-by-pages';
import { firstValueFrom, timeout } from 'rxjs';

const LONGEST_READING_MS = 5_000;

/**
 * Holds the guest portal that the pages of its editor change together, and saves it once the editor is closed, whichever
 * way: there is no button for that.
 */
@Injectable()
export class CaptivePortalService implements OnDestroy {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly guestPortalDatasource = inject(GuestPortalSettingsDatasource);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly logger = inject(Logger);

  private guestPortalSettings?: GuestPortalSettings;
  private shownType?: GuestPortalTypeEnum;
  /** Both pages as they were read, or sent last. */
  private pages: Record<string, unknown> = {};
  /** What is incomplete is not saved. */
  isValid = false;

  constructor() {
    // what is to be saved belongs to the site that is being left, not to the next one
    inject(SelectedSiteService)
      .getLeavingObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.save());
  }

  ngOnDestroy() {
    this.save();
  }

  /** Yields the copy to change. `shownType` stands in for a type that the site can't have, or that this version doesn't know. */
  setGuestPortalSettings(stored: GuestPortalSettings, shownType: GuestPortalTypeEnum) {
    const copy = copyToEdit(stored);
    const pages = { internalAckPageSettings: stored.internalAckPageSettings.prepareData(), externalPageSettings: stored.externalPageSettings.prepareData() };
    this.pages = bodyOf({ prepareData: () => pages }) as Record<string, unknown>;
    // whichever page is saved, only what was changed on it goes out
    rememberAsSaved(copy, { ...(bodyOf(copy) as object), ...this.pages });
    this.shownType = copy.guestPortalType = shownType;
    return (this.guestPortalSettings = copy);
  }

  getGuestPortalSettings() {
    return this.guestPortalSettings;
  }

  private save() {
    const { guestPortalSettings: settings } = this;
    if (!settings || !this.isValid) return;
    const body = bodyOf(settings) as Record<string, unknown>;
    const hasChanged = settings.guestPortalType !== this.shownType || Object.keys(this.pages).some(page => page in body && !deepEqual(body[page], this.pages[page]));
    if (!hasChanged) return;
    for (const page of Object.keys(this.pages)) this.pages[page] = body[page] ?? this.pages[page];
    this.shownType = settings.guestPortalType;
    void this.send(settings);
  }

  /** Where the editor was, the networks tell of the portal too. A failure has been reported, and stays in sight. */
  private async send(settings: GuestPortalSettings) {
    const saving = firstValueFrom(this.guestPortalDatasource.update(settings));
    const spinner = this.loadingSpinnerService.present('guest-portal.text-configuring', 0);
    try {
      await saving;
      if (this.capabilitiesService.isGatewayConfigurationSupported) await firstValueFrom(this.wiredNetworkDatasource.forceRefreshObservable().pipe(timeout(LONGEST_READING_MS))).catch(() => undefined);
    } catch (error) {
      this.logger.error(`Failed to save the guest portal: ${describeError(error)}`);
      await new Promise(resolve => setTimeout(resolve, NotificationDisplayService.DATA_REFRESH_DELAY));
    }
    await spinner.catch(() => undefined);
    await this.loadingSpinnerService.dismiss();
  }
}

export const CAPTIVE_PORTAL_EDITOR = sharedByPages(CaptivePortalService);
