import { EnumBase } from '@common/core/enum-base';
import { ApiEventAttributeKey } from '@common/wire/events';

/**
 * What an event attribute describes, such as a device or a reason. Keys that this version doesn't know are read as
 * undefined.
 */
export class EventAttributeKeyEnum extends EnumBase {
  static readonly members: EventAttributeKeyEnum[] = [];
  static override readonly hasMembersWithoutApiId = true;
  static readonly ADDED = this.addMember({
    apiId: ApiEventAttributeKey.Added,
    str: 'event-attribute-key-enum.ADDED.str',
  });
  static readonly REMOVED = this.addMember({
    apiId: ApiEventAttributeKey.Removed,
    str: 'event-attribute-key-enum.REMOVED.str',
  });
  static readonly UPDATED = this.addMember({
    apiId: ApiEventAttributeKey.Updated,
    str: 'event-attribute-key-enum.UPDATED.str',
  });
  static readonly CLIENT = this.addMember({
    apiId: ApiEventAttributeKey.Client,
    str: 'event-attribute-key-enum.CLIENT.str',
  });
  static readonly DEVICE = this.addMember({
    apiId: ApiEventAttributeKey.Device,
    str: 'event-attribute-key-enum.DEVICE.str',
  });
  static readonly PORT = this.addMember({ apiId: ApiEventAttributeKey.Port, str: 'event-attribute-key-enum.PORT.str' });
  static readonly TRUNK = this.addMember({
    apiId: ApiEventAttributeKey.Trunk,
    str: 'event-attribute-key-enum.TRUNK.str',
  });
  static readonly IP_ADDRESS = this.addMember({
    apiId: ApiEventAttributeKey.IpAddress,
    str: 'event-attribute-key-enum.IP_ADDRESS.str',
  });
  static readonly NAME = this.addMember({ apiId: ApiEventAttributeKey.Name, str: 'event-attribute-key-enum.NAME.str' });
  static readonly NETWORK = this.addMember({
    apiId: ApiEventAttributeKey.Network,
    str: 'event-attribute-key-enum.NETWORK.str',
  });
  static readonly REASON = this.addMember({
    apiId: ApiEventAttributeKey.Reason,
    str: 'event-attribute-key-enum.REASON.str',
  });
  static readonly DOMAIN = this.addMember({
    apiId: ApiEventAttributeKey.Domain,
    str: 'event-attribute-key-enum.DOMAIN.str',
  });
  static readonly SITE = this.addMember({ apiId: ApiEventAttributeKey.Site, str: 'event-attribute-key-enum.SITE.str' });
  static readonly VALUE = this.addMember({
    apiId: ApiEventAttributeKey.Value,
    str: 'event-attribute-key-enum.VALUE.str',
  });
}
