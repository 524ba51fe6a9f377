import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { escapeMarkup } from '@common/core/texts';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { NavController } from '@ionic/angular/nav-controller';
import { appVersion } from '@mobile/app/app-version';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { MissingEmailAccount, PhoneEmail } from '@mobile/native/phone-email';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { MobileConfigService } from '@mobile/shell/mobile-config.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { SupportPackageService } from '@mobile/shell/support-package.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** For technical support, in English only: connects the application to another server, and sends log files. */
@Component({
  selector: 'app-debug-and-support',
  imports: [PAGE_PARTS, FormsModule, InputFieldComponent, IonTextarea, RadioGroupBlockComponent],
  templateUrl: './debug-and-support.page.html',
  styleUrl: './debug-and-support.page.scss',
})
export class DebugAndSupportPage {
  private readonly configService = inject(MobileConfigService);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly logger = inject(Logger);
  private readonly navController = inject(NavController);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly phoneEmail = inject(PhoneEmail);
  private readonly supportPackageService = inject(SupportPackageService);
  private readonly isOnDevice = inject(PlatformService).isMobileOnDevice;

  protected readonly customId = this.configService.getCustomEnvironment().id;
  protected readonly environments = this.configService
    .getAvailableEnvironments()
    .map(({ id, label }): RadioItem<string> => ({ id, value: id, label }));
  protected readonly version = this.isOnDevice
    ? `${appVersion.version} (${appVersion.buildVersion})`
    : 'Version not available, running out of the web';
  protected environmentId?: string;
  protected configText = '';
  /** The settings at the time when the screen opened. */
  private initialSettings: { environmentId?: string; configText: string } = { configText: '' };
  protected recipient = '';
  protected subject = '';

  constructor() {
    if (this.isOnDevice) void this.readChoice();
    else this.showSettings(this.configService.getDefaultEnvironment().id, 'Storage not available for this platform');
  }

  protected get hasChanges() {
    if (!this.initialSettings.environmentId) return false;
    return (
      this.environmentId !== this.initialSettings.environmentId ||
      (this.environmentId === this.customId && this.configText !== this.initialSettings.configText)
    );
  }

  protected leave() {
    void this.navController.navigateBack('/login');
  }

  /** Connects to the chosen server, starting with the next request. Has no effect in a browser. */
  protected async applyChanges() {
    if (this.isOnDevice && this.environmentId) {
      this.configService.saveEnvironment(this.environmentId);
      if (this.environmentId === this.customId) await this.saveConfigText();
      else this.configService.setDebugConfigById(this.environmentId);
    }
    this.leave();
  }

  protected async sendEmail() {
    const { recipient, subject } = this;
    await this.loadingSpinnerService.present('global-common.loading');
    try {
      const attachment = await this.supportPackageService.getSupportPackage('support');
      await this.phoneEmail.compose({
        to: [recipient],
        subject,
        body: escapeMarkup(subject),
        attachments: [attachment],
      });
    } catch (error) {
      this.logger.error(`Could not send the support package: ${describeError(error)}`);
      const messageKey =
        error instanceof MissingEmailAccount
          ? 'This phone has no e-mail account: set one up in Mail.'
          : 'global-common-errors.operation-failed';
      this.notificationDisplayService.showNotification({ messageKey, delayedHide: true });
    } finally {
      await this.loadingSpinnerService.dismiss();
    }
  }

  private async readChoice() {
    const [{ id }, text] = await Promise.all([
      this.configService.getEnvironment(),
      new Promise<string>(resolve => this.configService.getConfigText(resolve)),
    ]);
    this.showSettings(id, text);
  }

  /** Displays the loaded settings, except where the user has already chosen or typed something. */
  private showSettings(environmentId: string, configText: string) {
    this.initialSettings = { environmentId, configText };
    this.environmentId ??= environmentId;
    this.configText ||= configText;
  }

  private async saveConfigText() {
    try {
      await this.configService.saveConfigText(this.configText);
      this.logger.info(`Saved debug config: ${this.configText.length} characters`);
    } catch (error) {
      this.logger.error(`Error saving debug config: ${describeError(error)}`);
    }
  }
}
