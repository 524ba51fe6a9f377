import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { map, Observable } from 'rxjs';

import { SecurityThreatConfiguration, SecurityThreatConfigurationReply } from './security-threat-configuration';

export class SecurityThreatConfigurationRecord extends replyOf(
  'securityThreatConfiguration',
  (reply?: SecurityThreatConfigurationReply) => new SecurityThreatConfiguration(reply),
) {}

@Injectable({ providedIn: 'root' })
export class SecurityThreatConfigurationDatasource extends RestDatasource<SecurityThreatConfigurationRecord> {
  protected readonly resourcePath = 'securityThreatConfiguration';
  protected readonly objectType = SecurityThreatConfigurationRecord;
  protected override readonly toModel = (reply: SecurityThreatConfigurationReply) =>
    new SecurityThreatConfiguration(reply);

  typedUpdate(
    configuration: SecurityThreatConfiguration,
    options?: UpdateOptions,
  ): Observable<SecurityThreatConfiguration> {
    return this.update<SecurityThreatConfigurationReply>(configuration, options).pipe(map(this.toModel));
  }
}
