import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { NasIpSettings } from '@common/networks/nas-settings';

export class RadiusNasSettingsRecord extends replyOf(
  'radiusNasSettings',
  (body?: ConstructorParameters<typeof NasIpSettings>[0]) => new NasIpSettings(body),
) {}

/** The source address of the site's RADIUS requests. */
@Injectable({ providedIn: 'root' })
export class RadiusNasSettingsDatasource extends RestDatasource<RadiusNasSettingsRecord> {
  protected readonly resourcePath = 'radiusNasSettings';
  protected readonly objectType = RadiusNasSettingsRecord;
}
