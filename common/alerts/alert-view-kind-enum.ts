/** How the details of an alert are shown. */
export enum AlertViewKindEnum {
  firmwareUpdate,
  causesAndActions,
  appUpdate,
}
