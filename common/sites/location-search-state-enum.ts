export enum LocationSearchStateEnum {
  NONE = 'none',
  PENDING = 'pending',
  IN_PROGRESS = 'inProgress',
}
