import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { EnumBase } from '@common/core/enum-base';
import type { SvgIconName } from '@common/core/svg-icon-name';
import { defaultEntityLabel } from '@common/core/texts';
import type { TranslateService } from '@ngx-translate/core';

import type { FormItemDef } from './form-item-def';

/** An entity or a member of an enumeration. Its text conversion gives a name or a key. */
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
  /** The names from the root on, joined by points; an entry of a list goes by its index. */
  path: string;
}

/** Makes the entries that selects, radio groups and check boxes show. */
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

  /** The controls that hold a value of their own. */
  static getLeafControls(parent: AbstractControl, parentPath = ''): LeafControl[] {
    if (!(parent instanceof FormGroup || parent instanceof FormArray)) return [];
    return Object.entries<AbstractControl>(parent.controls).flatMap(([name, control]) => {
      const path = this.getKeyPath(parentPath, name);
      return control instanceof FormGroup || control instanceof FormArray
        ? this.getLeafControls(control, path)
        : [{ control, name, path }];
    });
  }

  /** Some checks begin with that. */
  static countAsEdited(control: AbstractControl) {
    control.markAllAsDirty();
    for (const one of [...this.getLeafControls(control).map(leaf => leaf.control), control])
      one.updateValueAndValidity({ emitEvent: false });
  }

  /** With `defaultKey`, the default member of an enumeration is marked as such. */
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
