/** Whose RADIUS settings a page edits: those of the wireless network under edit, or those of the ports. */
export enum RadiusConfigTypeEnum {
  NETWORK,
  PORT_CONFIG,
}
