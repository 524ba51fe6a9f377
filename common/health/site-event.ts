import { DateTime } from '@common/core/date-time';
import { EntityBase } from '@common/core/entity-base';
import { readEach } from '@common/core/lists';
import { NamedEntity } from '@common/core/named-entity';

import { EventAttributeKeyEnum } from './event-attribute-key-enum';
import { EventCategoryEnum } from './event-category-enum';
import { EventAttributeValueEnum, EventOriginEnum, EventStateEnum } from './event-enums';
import { EventTypeEnum } from './event-type-enum';

interface EventAttributeReply {
  key?: string;
  valueStr?: string;
  valueEnum?: string;
  id?: string;
}

export interface SiteEventReply {
  id?: string;
  event?: string;
  category?: string;
  type?: string;
  state?: string;
  account?: string;
  occurrenceTime?: number;
  source?: { id?: string; name?: string } | null;
  attributes?: EventAttributeReply[];
}

/** The entity that an event is about. */
export class EventSource extends NamedEntity {}

/** A detail of an event, such as the affected device. `id` is set if the application has a page for this entity. */
export class EventAttribute {
  private readonly valueString: string;
  private readonly valueEnum: EventAttributeValueEnum;
  private readonly id: string;

  constructor(
    private readonly key: EventAttributeKeyEnum,
    reply: EventAttributeReply,
  ) {
    this.valueString = reply.valueStr ?? '';
    this.valueEnum = EventAttributeValueEnum.fromApiId(reply.valueEnum);
    this.id = reply.id ?? '';
  }

  getKey() {
    return this.key;
  }

  getId() {
    return this.id;
  }

  /** Returns plain text if `isText`, otherwise a translation key. */
  getValue() {
    return this.valueString || this.valueEnum.getStr();
  }

  get isText() {
    return !!this.valueString;
  }
}

/** An event of a site, caused by a user, a device or the service. */
export class SiteEvent extends EntityBase {
  readonly event: EventTypeEnum;
  readonly category: EventCategoryEnum;
  readonly type: EventOriginEnum;
  readonly state: EventStateEnum;
  readonly account: string;
  readonly occurrenceTime: DateTime;
  readonly source: EventSource;
  readonly attributes: EventAttribute[];

  constructor(reply: SiteEventReply) {
    super();
    this.id = reply.id ?? '';
    this.event = EventTypeEnum.fromApiId(reply.event);
    this.category = EventCategoryEnum.fromApiId(reply.category);
    this.type = EventOriginEnum.fromApiId(reply.type);
    this.state = EventStateEnum.fromApiId(reply.state);
    this.account = reply.account ?? '';
    this.occurrenceTime = reply.occurrenceTime ? new DateTime(reply.occurrenceTime) : DateTime.nowUtc();
    this.source = new EventSource({ id: reply.source?.id ?? '', name: reply.source?.name ?? '' });
    this.attributes = (reply.attributes ?? []).flatMap(attribute => {
      const key = EventAttributeKeyEnum.fromApiId(attribute.key);
      return key ? new EventAttribute(key, attribute) : [];
    });
  }

  getName() {
    return '';
  }
}

export class SiteEventList {
  /** Whether some events are missing because the devices run older software. */
  readonly isSoftwareUpdateNeeded: boolean;
  /** The newest first. */
  readonly events: SiteEvent[];

  constructor(body?: { isSoftwareUpdateNeeded?: boolean; elements?: SiteEventReply[] } | null) {
    this.isSoftwareUpdateNeeded = !!body?.isSoftwareUpdateNeeded;
    this.events = readEach(body?.elements, event => new SiteEvent(event)).sort((a, b) =>
      b.occurrenceTime.compareTo(a.occurrenceTime),
    );
  }

  getEvents() {
    return this.events;
  }

  getSortedEntities() {
    return this.events;
  }

  getEntity(id: string) {
    return this.events.find(event => event.id === id);
  }
}
