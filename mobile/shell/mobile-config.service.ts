import { HttpClient } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { defer, map, Observable, of, switchMap } from 'rxjs';

import { ConfigService, SettingsParams } from '@common/backend/config.service';
import { SecurityService } from '@common/backend/security.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import type { CloudSecrets } from '@common/wire/demo-cloud';
import { environment } from '@mobile/app/environment';
import { PhoneFiles } from '@mobile/native/phone-files';
import { PhoneStorage } from '@mobile/native/phone-storage';

import { PlatformService } from './platform.service';

/** An environment that support can select: the URLs of its servers. */
export interface EnvironmentEntry extends Partial<SettingsParams> {
  id: string;
  label: string;
}

const DEBUG_FILE = 'debug.json';
const CUSTOM_ID = 'custom';

const { production, secretsUrl, locale, ...addresses } = environment;

const DEBUG_ENVIRONMENTS: EnvironmentEntry[] = [
  { id: 'beta', label: 'Beta', restApiUrl: 'https://beta.staging.vantrel.example' },
  { id: 'AlphaUsers', label: 'Alpha', restApiUrl: 'https://alpha.staging.vantrel.example' },
  {
    id: 'maintenance',
    label: 'Maintenance',
    restApiUrl: 'https://maintenance.vantrel.example',
    healthApiUrl: addresses.healthApiUrl,
  },
  {
    id: 'QALAB',
    label: 'QALab',
    restApiUrl: 'https://qalab.vantrel.example',
    ssoRedirectUrl: 'https://qalab.vantrel.example',
    ssoFqdn: 'https://sso.dev.vantrel.example',
  },
].map(entry => ({ ...addresses, healthApiUrl: 'https://health.staging.vantrel.example/status', ...entry }));

/**
 * Returns the settings of the current environment. That is the environment of the build, unless support has selected
 * another one on this phone.
 */
@Injectable({ providedIn: 'root' })
export class MobileConfigService extends ConfigService {
  private readonly injector = inject(Injector);
  private readonly platformService = inject(PlatformService);
  private readonly storage = inject(PhoneStorage);
  private readonly files = inject(PhoneFiles);
  private readonly logger = inject(Logger);

  private debugConfig?: Partial<EnvironmentEntry>;
  private debugConfigText = '';
  /** The current environment, cached because each request needs it several times. A custom environment isn't cached. */
  private cachedEnvironment?: EnvironmentEntry;
  private environmentChanges = 0;

  getDefaultEnvironment(): EnvironmentEntry {
    return { id: 'default', label: 'Production (default)', ...addresses, ...(!production && { locale }) };
  }

  getCustomEnvironment(): EnvironmentEntry {
    return { ...this.getDefaultEnvironment(), id: CUSTOM_ID, label: 'Custom (file)' };
  }

  getAvailableEnvironments(): EnvironmentEntry[] {
    return [this.getDefaultEnvironment(), ...DEBUG_ENVIRONMENTS, this.getCustomEnvironment()];
  }

  async getEnvironment(): Promise<EnvironmentEntry> {
    const { environmentChanges } = this;
    if (await this.storage.get<boolean>('useDebugFile')) {
      return this.readDebugConfigFile().then(
        config => ({ ...this.getCustomEnvironment(), ...config }),
        () => this.getDefaultEnvironment(),
      );
    }
    const id = await this.storage.get<string>('debugEnvironment');
    const entry = DEBUG_ENVIRONMENTS.find(one => one.id === id) ?? this.getDefaultEnvironment();
    if (environmentChanges === this.environmentChanges) this.cachedEnvironment = entry;
    return entry;
  }

  /**
   * Switches to another environment, starting with the next request. Deletes the tokens, because they are only valid
   * for the previous environment.
   */
  saveEnvironment(id: string) {
    this.injector.get(SecurityService).clearTokens().subscribe();
    const clearCache = () => {
      this.cachedEnvironment = undefined;
      this.environmentChanges++;
    };
    clearCache();
    Promise.all([this.storage.set('useDebugFile', id === CUSTOM_ID), this.storage.set('debugEnvironment', id)])
      .catch((error: unknown) => this.logger.error(`Could not save the environment: ${describeError(error)}`))
      // clear the cache again: a request may have cached the previous environment meanwhile
      .finally(clearCache);
  }

  setDebugConfigById(id: string) {
    this.debugConfig = DEBUG_ENVIRONMENTS.find(entry => entry.id === id) ?? this.debugConfig;
  }

  override getSettingsParamsAttribute(name: keyof SettingsParams): Observable<string> {
    return defer(() => (this.cachedEnvironment ? of(this.cachedEnvironment) : this.getEnvironment())).pipe(
      switchMap(entry => {
        // the administrative token of the build is only valid for the build's own sign-on service
        const isFromBuild = name === 'ssoAdminToken' && !entry.ssoAdminToken && entry.ssoFqdn === addresses.ssoFqdn;
        return isFromBuild ? this.readAdministrativeToken() : of(entry[name] ?? '');
      }),
    );
  }

  override getLocale(callback: (locale?: string) => void) {
    this.getEnvironment().then(
      entry => callback(entry.locale ?? ''),
      () => super.getLocale(callback),
    );
  }

  override getPlatformType() {
    if (this.platformService.isIos) return 'ios';
    return this.platformService.isAndroid ? 'android' : super.getPlatformType();
  }

  override getConfigText(callback: (text: string) => void) {
    // read the file again, because `debugConfig` may have been replaced by `setDebugConfigById`
    this.debugConfig = undefined;
    this.readDebugConfigFile().then(
      () => (this.debugConfigText ? callback(this.debugConfigText) : super.getConfigText(callback)),
      () => super.getConfigText(callback),
    );
  }

  override async saveConfigText(text: string) {
    this.debugConfig = undefined;
    await this.files.write(DEBUG_FILE, text);
  }

  private async readDebugConfigFile() {
    if (!this.debugConfig) {
      const text = await this.files.read(DEBUG_FILE);
      this.debugConfig = JSON.parse(text) as Partial<EnvironmentEntry>;
      this.debugConfigText = text;
    }
    return this.debugConfig;
  }

  private readAdministrativeToken() {
    return this.injector
      .get(HttpClient)
      .get<CloudSecrets>(secretsUrl)
      .pipe(map(({ administrativeToken }) => administrativeToken));
  }
}
