/** Another user has deleted the record that the user was editing. */
export class RecordGoneError extends Error {}
