import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

import { CompatibilitySeverityEnum } from './compatibility-severity-enum';
import { SiteCapabilities, SiteCapabilitiesRecord } from './site-capabilities';

export interface SiteCapabilitiesBody extends SiteCapabilitiesRecord {
  maxDevicesNumber?: number;
  siteCompatibilitySeverity?: string;
}

export class SiteCapabilitiesResponse extends SiteCapabilities {
  readonly capabilities: readonly string[];
  readonly maxDevicesNumber: number;
  readonly siteCompatibilitySeverity: CompatibilitySeverityEnum;

  constructor(body: SiteCapabilitiesBody = {}) {
    super(body);
    this.capabilities = body.capabilities ?? [];
    this.maxDevicesNumber = body.maxDevicesNumber ?? 1;
    this.siteCompatibilitySeverity = CompatibilitySeverityEnum.fromApiId(body.siteCompatibilitySeverity);
  }
}

export class GlobalCapabilities extends replyOf(
  'capabilities',
  (body?: { capabilities?: string[] }) => body?.capabilities ?? [],
) {}

/** Features that the devices of the selected site support, and the limits of the site. */
@Injectable({ providedIn: 'root' })
export class CapabilitiesDatasource extends RestDatasource<SiteCapabilitiesResponse> {
  protected readonly resourcePath = 'capabilities';
  protected readonly objectType = SiteCapabilitiesResponse;
}

/** Features that the service offers to the signed-in user, independent of the site. */
@Injectable({ providedIn: 'root' })
export class GlobalCapabilitiesDatasource extends RestDatasource<GlobalCapabilities> {
  protected readonly resourcePath = 'capabilities';
  protected readonly objectType = GlobalCapabilities;
  protected override siteRelated = false;
}
