import type {
  ApiEventAttributeKey,
  ApiEventCategory,
  ApiEventOrigin,
  ApiEventState,
  ApiEventType,
} from '@common/wire/events';

export interface SiteEvent {
  id: string;
  event: ApiEventType;
  category: ApiEventCategory;
  type: ApiEventOrigin;
  state: ApiEventState;
  account?: string;
  occurrenceTime: number;
  source?: { id?: string; name: string };
  attributes?: { key: ApiEventAttributeKey; valueStr: string; id?: string }[];
}
