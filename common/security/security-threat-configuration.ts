import { SecurityThreatManagementModeEnum } from './security-threat-management-mode-enum';

export interface SecurityThreatConfigurationReply {
  securityThreatManagementMode?: string;
}

export class SecurityThreatConfiguration {
  securityThreatManagementMode: SecurityThreatManagementModeEnum;

  constructor(reply: SecurityThreatConfigurationReply = {}) {
    this.securityThreatManagementMode = SecurityThreatManagementModeEnum.fromApiId(reply.securityThreatManagementMode);
  }

  get isThreatDetectionEnabled() {
    return this.securityThreatManagementMode !== SecurityThreatManagementModeEnum.DISABLED;
  }

  prepareData() {
    return { securityThreatManagementMode: this.securityThreatManagementMode.getApiId() };
  }
}
