/** Further actions of a device or a stack, in the menus of several screens. */
export enum DeviceMoreActionEnum {
  ADD_DEVICE,
  CREATE_STACK,
  LOCATE,
  RESTART,
  REPLACE_DEVICE,
  REMOVE,
  SWITCH_TO_LOCAL_MANAGEMENT,
  CONFIGURE_SWITCH_ROUTING,
  CONNECTIVITY_TEST,
  JUMBO_FRAME,
}
