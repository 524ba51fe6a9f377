import { EnumBase } from '@common/core/enum-base';
import { ApiEventCategory } from '@common/wire/events';

/** The kind of entity that an event is about. */
export class EventCategoryEnum extends EnumBase {
  static readonly members: EventCategoryEnum[] = [];
  static readonly CLIENT = this.addMember({
    apiId: ApiEventCategory.Client,
    str: 'event-category-enum.CLIENT.str',
    icon: 'qv-client',
  });
  static readonly NETWORK = this.addMember({
    apiId: ApiEventCategory.Network,
    str: 'event-category-enum.NETWORK.str',
    icon: 'qv-network',
  });
  static readonly WAN = this.addMember({
    apiId: ApiEventCategory.Wan,
    str: 'event-category-enum.WAN.str',
    icon: 'qv-network',
  });
  static readonly DEVICE = this.addMember({
    apiId: ApiEventCategory.Device,
    str: 'event-category-enum.DEVICE.str',
    icon: 'qv-cluster',
  });
  static readonly SITE = this.addMember({
    apiId: ApiEventCategory.Site,
    str: 'event-category-enum.SITE.str',
    icon: 'qv-site',
  });
  static readonly POLICY = this.addMember({
    apiId: ApiEventCategory.Policy,
    str: 'event-category-enum.POLICY.str',
    icon: 'qv-shield',
  });
  static readonly SCHEDULE = this.addMember({
    apiId: ApiEventCategory.Schedule,
    str: 'event-category-enum.SCHEDULE.str',
    icon: 'qv-clock',
  });
  static readonly UNKNOWN = this.addMember({
    apiId: 'unknown',
    str: 'event-category-enum.UNKNOWN.str',
    icon: 'qv-device-unknown',
  });

  static readonly fallback = this.UNKNOWN;
}
