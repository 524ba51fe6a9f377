// URL segments of a site or a domain that several screens and route tables use.

export enum NetworksRoutePathEnum {
  LAN = 'network-list',
  WAN = 'wan',
  WIRELESS_OVERVIEW = 'network-wireless-overview',
  WIRED_OVERVIEW = 'network-wired-overview',
  CAPTIVE_PORTAL = 'captive-portal-editor',
  CAPTIVE_PORTAL_LEGACY = 'captive-portal-editor-legacy',
  WAN_REDUNDANCY = 'wan-redundancy',
}

export enum PoliciesRoutePathEnum {
  LIST = 'policy-list',
  CREATE = 'policy-create',
  CREATE_CONVERSATION = 'policy-create-conversation',
  DETAILS = 'policy-details',
  SCHEDULES = 'schedules',
}

export enum PolicyDetailsRoutePathEnum {
  DETAILS = 'details',
}

export enum SchedulesRoutePathEnum {
  LIST = 'schedule-list',
  CREATE = 'schedule-create',
  DETAILS = 'schedule-details',
}

export enum ScheduleStepRoutePathEnum {
  IDENTIFICATION = 'schedule-identification',
  VARIABLE_DAY = 'schedule-variable-day',
}
