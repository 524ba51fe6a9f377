/** What a person has changed has been removed by somebody else. */
export class RecordGoneError extends Error {}
