import { Injectable } from '@angular/core';
import { RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { map, Observable } from 'rxjs';

import { SecurityThreatConfiguration, SecurityThreatConfigurationReply } from './security-threat-configuration';

export class SecurityThreatConfigurationRecord {
  readonly securityThreatConfiguration: SecurityThreatConfiguration;

  constructor(reply?: SecurityThreatConfigurationReply) {
    this.securityThreatConfiguration = new SecurityThreatConfiguration(reply);
  }
}

@Injectable({ providedIn: 'root' })
export class SecurityThreatConfigurationDatasource extends RestDatasource<SecurityThreatConfigurationRecord> {
  protected readonly resourcePath = 'securityThreatConfiguration';
  protected readonly objectType = SecurityThreatConfigurationRecord;

  typedUpdate(configuration: SecurityThreatConfiguration, options?: UpdateOptions): Observable<SecurityThreatConfiguration> {
    return this.update<SecurityThreatConfigurationReply>(configuration, options).pipe(map(reply => new SecurityThreatConfiguration(reply)));
  }
}
