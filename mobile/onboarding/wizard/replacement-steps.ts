/** The step at which the new device is looked for: the permissions that it needs lead back there. */
export const REPLACE_ADD_NEW_DEVICE = 'addDevice';
