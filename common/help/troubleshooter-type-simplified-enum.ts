import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface TroubleshooterTypeRecord extends EnumRecord {
  img: string;
  helpLinkSections: readonly string[];
}

function light(pattern: string, picture: string) {
  return {
    str: `help-lights.table.light-types.${pattern}.color.title`,
    title: `help-lights.table.light-types.${pattern}.meaning.title`,
    description: `help-lights.table.light-types.${pattern}.meaning.text`,
    img: `./assets/img/troubleshooter-lights/${picture}.svg`,
    helpLinkSections: [],
  };
}

/** The light patterns of a device, in the order of the help page. */
export class TroubleshooterTypeSimplifiedEnum extends EnumBase<TroubleshooterTypeRecord> {
  static readonly members: TroubleshooterTypeSimplifiedEnum[] = [];
  static readonly NO_LIGHTS = this.addMember({
    id: 'noLights',
    ...light('no-lights', 'off-solid'),
    helpLinkSections: ['help-power-options', 'help-getting-started'],
  });
  static readonly SLOW_BLINKING_GREEN = this.addMember({
    id: 'blinkingGreen',
    ...light('slow-blinking-green', 'green-blinking-slow'),
  });
  static readonly RAPID_BLINKING_GREEN = this.addMember({
    id: 'rapidBlinkingGreen',
    ...light('rapid-blinking-green', 'green-blinking-fast'),
  });
  static readonly FLASHES_GREEN_AMBER = this.addMember({
    id: 'alternateGreenAmber',
    ...light('alternate-green-amber', 'green-amber-alternate'),
  });
  static readonly SOLID_GREEN = this.addMember({ id: 'solidGreen', ...light('solid-green', 'green-solid') });
  static readonly SOLID_AMBER = this.addMember({ id: 'solidAmber', ...light('solid-amber', 'amber-solid') });
  static readonly RAPID_BLINKING_AMBER = this.addMember({
    id: 'rapidBlinkingAmber',
    ...light('rapid-blinking-amber', 'amber-blinking-fast'),
  });
  static readonly SLOW_BLINKING_AMBER = this.addMember({
    id: 'slowBlinkingAmber',
    ...light('slow-blinking-amber', 'amber-blinking-slow'),
  });
  static readonly SOLID_RED = this.addMember({ id: 'solidRed', ...light('solid-red', 'red-solid') });

  getPicture() {
    return this.memberItem.img;
  }
}
