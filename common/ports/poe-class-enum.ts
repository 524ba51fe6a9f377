import { EnumBase } from '@common/core/enum-base';
import { ApiPoeClass } from '@common/wire/ports';

export class PoeClassEnum extends EnumBase {
  static readonly members: PoeClassEnum[] = [];
  static readonly CLASS_0 = this.addMember({ apiId: ApiPoeClass.Type8023AfClass0, str: 'poe-class-enum.CLASS_0.str' });
  static readonly CLASS_1 = this.addMember({ apiId: ApiPoeClass.Type8023AfClass1, str: 'poe-class-enum.CLASS_1.str' });
  static readonly CLASS_2 = this.addMember({ apiId: ApiPoeClass.Type8023AfClass2, str: 'poe-class-enum.CLASS_2.str' });
  static readonly CLASS_3 = this.addMember({ apiId: ApiPoeClass.Type8023AfClass3, str: 'poe-class-enum.CLASS_3.str' });
  static readonly CLASS_4 = this.addMember({ apiId: ApiPoeClass.Type8023AtClass4, str: 'poe-class-enum.CLASS_4.str' });
  static readonly CLASS_5 = this.addMember({ apiId: ApiPoeClass.Type8023BtClass5, str: 'poe-class-enum.CLASS_5.str' });
  static readonly CLASS_6 = this.addMember({ apiId: ApiPoeClass.Type8023BtClass6, str: 'poe-class-enum.CLASS_6.str' });
  static readonly CLASS_7 = this.addMember({ apiId: ApiPoeClass.Type8023BtClass7, str: 'poe-class-enum.CLASS_7.str' });
  static readonly CLASS_8 = this.addMember({ apiId: ApiPoeClass.Type8023BtClass8, str: 'poe-class-enum.CLASS_8.str' });
  static readonly UNKNOWN = this.addMember({ apiId: ApiPoeClass.Unknown, str: 'poe-class-enum.UNKNOWN.str' });
}
