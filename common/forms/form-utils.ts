import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { EnumBase } from '@common/core/enum-base';
import type { SvgIconName } from '@common/core/svg-icon-name';
import { defaultEntityLabel } from '@common/core/texts';
import type { TranslateService } from '@ngx-translate/core';

import type { FormItemDef } from './form-item-def';

/** An entity or a member of an enumeration. `toString` returns its name or a translation key. */
interface Choice {
  getId(): string | number | undefined;
  toString(): string;
}

interface DescribedChoice extends Choice {
  getDescription(): string;
}

interface ChoiceWithIcon extends Choice {
  getIcon(): string;
  getSvgIcon(): SvgIconName | undefined;
}

export interface LeafControl {
  control: AbstractControl;
  name: string;
  /** Names from the root to the control, joined by dots. Controls in an array are named by their index. */
  path: string;
}

/** Creates the items of selects, radio groups and check boxes. */
export class FormUtils {
  constructor(private readonly translateService: TranslateService) {}

  static getFormControlPath(control: AbstractControl): string {
    const { parent } = control;
    const [name] = Object.entries(parent?.controls ?? {}).find(([, child]) => child === control) ?? [];
    return parent && name !== undefined ? this.getKeyPath(this.getFormControlPath(parent), name) : '';
  }

  static getKeyPath(prefix: string, key: string) {
    return prefix ? `${prefix}.${key}` : key;
  }

  /** Returns all controls that are neither groups nor arrays, at any depth. */
  static getLeafControls(parent: AbstractControl, parentPath = ''): LeafControl[] {
    if (!(parent instanceof FormGroup || parent instanceof FormArray)) return [];
    return Object.entries<AbstractControl>(parent.controls).flatMap(([name, control]) => {
      const path = this.getKeyPath(parentPath, name);
      return control instanceof FormGroup || control instanceof FormArray
        ? this.getLeafControls(control, path)
        : [{ control, name, path }];
    });
  }

  /** Marks as dirty and revalidates: some validators skip pristine controls. */
  static markDirtyAndRevalidate(control: AbstractControl) {
    control.markAllAsDirty();
    for (const one of [...this.getLeafControls(control).map(leaf => leaf.control), control])
      one.updateValueAndValidity({ emitEvent: false });
  }

  /**
   * Creates the item for a choice. `defaultKey` is the translation key for the default member of an enumeration: its
   * label becomes this text with the addition "(default)".
   */
  toFormItemDef<T extends Choice>(item: T, defaultKey?: string): FormItemDef<T> & { id: string } {
    const isDefault = !!defaultKey && item instanceof EnumBase && item.isDefault();
    return {
      value: item,
      id: String(item.getId() ?? ''),
      label: isDefault ? defaultEntityLabel(this.translateService, defaultKey) : String(item),
    };
  }

  toFormItemsDef<T extends Choice>(items: readonly T[], defaultKey?: string) {
    return items.map(item => this.toFormItemDef(item, defaultKey));
  }

  toFormItemWithInformation<T extends DescribedChoice>(item: T): FormItemDef<T> {
    return { ...this.toFormItemDef(item), informationMessage: item.getDescription() };
  }

  toFormItemWithIcon<T extends ChoiceWithIcon>(item: T): FormItemDef<T> {
    return { ...this.toFormItemDef(item), icon: item.getIcon(), svgIcon: item.getSvgIcon() };
  }

  toFormItemWithInformationIcon<T extends DescribedChoice & ChoiceWithIcon>(item: T): FormItemDef<T> {
    return { ...this.toFormItemWithInformation(item), ...this.toFormItemWithIcon(item) };
  }
}
