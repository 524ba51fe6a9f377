import { EventCategoryEnum } from './event-category-enum';
import { EventOriginEnum, EventStateEnum } from './event-enums';
import { EventTypeEnum } from './event-type-enum';
import { SiteEventList } from './site-event';

describe('SiteEventList', () => {
  it('puts the newest event first, and keeps the order of simultaneous events', () => {
    const elements = [
      { id: 'a', occurrenceTime: 5 },
      { id: 'b', occurrenceTime: 9 },
      { id: 'c', occurrenceTime: 5 },
      { id: 'now' },
    ];
    expect(new SiteEventList({ elements }).getEvents().map(({ id }) => id)).toEqual(['now', 'b', 'a', 'c']);
    expect(new SiteEventList(null).isSoftwareUpdateNeeded).toBe(false);
  });

  it('shows unknown types as "unknown", and ignores unknown attributes', () => {
    const [event] = new SiteEventList({
      elements: [
        {
          event: 'future',
          category: 'future',
          attributes: [
            { key: 'future', valueStr: 'x' },
            { key: 'device', valueStr: '<b>Lobby</b>', id: 'ap' },
            { key: 'reason', valueEnum: 'reasonDeviceReset' },
          ],
        },
      ],
    }).getEvents();
    expect([event.event, event.category, event.type, event.state]).toEqual([
      EventTypeEnum.UNKNOWN,
      EventCategoryEnum.UNKNOWN,
      EventOriginEnum.UNKNOWN,
      EventStateEnum.NONE,
    ]);
    expect(event.attributes.map(attribute => [attribute.getId(), attribute.getValue(), attribute.isText])).toEqual([
      ['ap', '<b>Lobby</b>', true],
      ['', 'event-attribute-value-enum.REASON_DEVICE_RESET.str', false],
    ]);
  });
});
