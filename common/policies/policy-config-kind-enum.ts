export enum PolicyConfigKindEnum {
  ACCESS_CONTROL = 'accessControl',
  FORWARDING = 'forwarding',
}
