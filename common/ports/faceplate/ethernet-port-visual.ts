/** The modes of the faceplate: what its ports show, and what a tap on a port does. The values are also CSS classes. */
export enum EthernetPortVisual {
  STATUS = 'status-visual',
  LINK_AGG = 'link-agg-visual',
  NETWORK = 'network-visual',
  LINK_AGG_EDIT = 'link-agg-edit-visual',
  CABLE_TEST = 'cable-test-visual',
  NETWORK_ASSIGNMENT = 'network-assignment',
  WAN_NETWORK_ASSIGNMENT = 'wan-network-assignment',
  PORT_MIRRORING_EDIT = 'port-mirroring-edit',
  POWER_SCHEDULE_PORT_ASSIGNMENT = 'power-schedule-port-assignment',
}
