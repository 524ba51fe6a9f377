/** An entry of a select, a radio group or a list of check boxes. */
export interface FormItemDef<T = unknown> {
  value: T;
  id?: string;
  /** Translation key. */
  label: string;
  informationMessage?: string;
  icon?: string;
  svgIcon?: string;
}
