/** Another user has deleted the record that the user was editing. */
export class RecordDeletedError extends Error {}
