/**
 * Gives the two layout directions string values equal to their names.
 */
export enum TopologyOrientationEnum {
  TOP_BOTTOM = 'TOP_BOTTOM',
  LEFT_RIGHT = 'LEFT_RIGHT',
}
