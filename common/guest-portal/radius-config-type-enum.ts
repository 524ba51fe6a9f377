/** Which RADIUS settings a page edits: those of a wireless network, or those of the switch ports. */
export enum RadiusConfigTypeEnum {
  NETWORK,
  PORT_CONFIG,
}
