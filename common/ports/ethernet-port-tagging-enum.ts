import { EnumBase } from '@common/core/enum-base';
import { ApiVlanTagging } from '@common/wire/ports';

/** Whether and how a port carries a wired network. */
export class EthernetPortTaggingEnum extends EnumBase {
  static readonly members: EthernetPortTaggingEnum[] = [];
  static readonly EXCLUDED = this.addMember({ id: 'excluded', str: 'ethernet-port-tagging-enum.EXCLUDED.str' });
  static readonly TAGGED = this.addMember({
    apiId: ApiVlanTagging.Tagged,
    str: 'ethernet-port-tagging-enum.TAGGED.str',
    abbreviation: 'T',
  });
  static readonly UNTAGGED = this.addMember({
    apiId: ApiVlanTagging.Untagged,
    str: 'ethernet-port-tagging-enum.UNTAGGED.str',
    abbreviation: 'U',
  });
  static readonly FORBIDDEN = this.addMember({ apiId: ApiVlanTagging.Forbidden });
  static readonly ABSENT = this.addMember({ apiId: ApiVlanTagging.Absent });

  /** The default for missing and unknown values: the port can't carry the network. */
  static readonly fallback = this.FORBIDDEN;
}
