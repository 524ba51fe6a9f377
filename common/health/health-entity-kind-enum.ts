export enum HealthEntityKindEnum {
  ALERT = 'health-entity-alert',
  CLIENT = 'health-entity-client',
  NETWORK = 'health-entity-network',
  LAN = 'health-entity-lan',
  WAN = 'health-entity-wan',
  DEVICE = 'health-entity-device',
  SITE = 'health-entity-site',
}
