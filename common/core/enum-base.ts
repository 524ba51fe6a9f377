import type { IconSize, SvgIconName } from './svg-icon-name';

/** The properties of an enum member. Texts are translation keys. Enumerations can add properties of their own. */
export interface EnumRecord {
  apiId?: string | number;
  id?: string;
  str?: string;
  strShort?: string;
  longName?: string;
  label?: string;
  isDefault?: boolean;
  icon?: string;
  svgIcon?: SvgIconName;
  svgIconMap?: Partial<Record<IconSize, SvgIconName>>;
  colorClass?: string;
  /** The colour in charts. */
  color?: string;
  abbreviation?: string;
  title?: string;
  description?: string;
  pluralMapping?: string;
  strSingular?: string;
  strPlural?: string;
  transient?: boolean;
  sortRank?: number;
}

export enum PluralCategoryEnum {
  NONE = '=0',
  SINGLE = '=1',
  OTHER = 'other',
}

/**
 * Returns the translation keys of a member by their roles, such as `{ str: 'state-enum.DOWN.str', title:
 * 'state-enum.DOWN.title' }`.
 */
export function textKeys<Role extends string>(member: string, ...roles: Role[]) {
  return Object.fromEntries(roles.map(role => [role, `${member}.${role}`])) as Record<Role, string>;
}

interface EnumClass<M extends EnumBase, R> {
  new (record: R): M;
  readonly members: M[];
}

interface Reader {
  readonly prototype: object;
  fromApiId(apiId?: string): EnumBase | undefined;
}

interface Members<M extends EnumBase> {
  readonly members: readonly M[];
}

interface MembersWithFallback<M extends EnumBase> extends Members<M> {
  /** The default member, for missing and unknown API values. */
  readonly fallback: M;
}

/**
 * The members that `read` has created for unknown API values. The outer key is the member that is displayed for the
 * unknown value, usually the default. The inner key is the API value.
 */
const unknownMembers = new WeakMap<object, Map<string, EnumBase>>();

/**
 * Base of all enumerations. A subclass declares its own list `members` first, then a constant for each member:
 *
 *     class ColourEnum extends EnumBase {
 *       static readonly members: ColourEnum[] = [];
 *       static readonly RED = this.addMember({ apiId: 'red', str: 'colour-enum.RED.str' });
 *       static readonly fallback = this.RED;
 *     }
 *
 * Usually, compare members directly: `colour === ColourEnum.RED`.
 *
 * In records that users can edit, read values with `ColourEnum.read(reply.colour)`: a save then preserves API values
 * that this version doesn't know. For such a value, `read` creates a new member that is displayed as the default. So
 * compare the displayed member: `colour.shown === ColourEnum.RED`.
 */
export abstract class EnumBase<R extends EnumRecord = EnumRecord> {
  /**
   * Set to true if some members have no API value. `fromApiId` then returns undefined for a missing value. Otherwise,
   * it would return the first of these members.
   */
  static readonly hasMembersWithoutApiId: boolean = false;

  constructor(protected readonly memberItem: Readonly<R>) {}

  static addMember<M extends EnumBase, R>(this: EnumClass<M, R>, record: NoInfer<R>): M {
    const member = new this(record);
    this.members.push(member);
    return member;
  }

  /** Adds a member that sorts in the order of declaration. */
  static addRanked<M extends EnumBase, R>(
    this: EnumClass<M, R> & Pick<typeof EnumBase, 'addMember'>,
    record: NoInfer<R>,
  ): M {
    return this.addMember({ ...record, sortRank: this.members.length });
  }

  /**
   * Returns the member for an API value in a record that the user can edit. For an unknown value, creates a member that
   * is displayed as the default but is sent back unchanged until the user selects another member.
   */
  static read<M extends EnumBase>(this: MembersWithFallback<M> & Reader, apiId?: string | null): M;
  static read<M extends EnumBase>(this: Members<M> & Reader, apiId: string | null | undefined, fallback: M): M;
  static read<M extends EnumBase>(this: Members<M> & Reader, apiId?: string | null): M | undefined;
  static read(this: Reader, apiId?: string | null, fallback?: EnumBase): EnumBase | undefined {
    const shown = this.fromApiId(apiId ?? undefined) ?? fallback;
    if (!apiId || shown?.getApiId() === apiId) return shown;
    const kind = shown ?? this.prototype;
    if (!unknownMembers.has(kind)) unknownMembers.set(kind, new Map());
    const members = unknownMembers.get(kind)!;
    if (!members.has(apiId)) {
      const memberItem = { ...shown?.getMemberItem(), id: undefined, apiId };
      members.set(
        apiId,
        Object.create(kind, { memberItem: { value: memberItem }, shown: { value: shown } }) as EnumBase,
      );
    }
    return members.get(apiId);
  }

  static fromId<M extends EnumBase>(this: MembersWithFallback<M>, id?: unknown): M;
  static fromId<M extends EnumBase>(this: Members<M>, id?: unknown): M | undefined;
  static fromId(this: Members<EnumBase> & { readonly fallback?: EnumBase }, id?: unknown) {
    return this.members.find(member => member.getId() === (id ?? undefined)) ?? this.fallback;
  }

  static fromApiId<M extends EnumBase>(this: MembersWithFallback<M>, apiId?: unknown): M;
  static fromApiId<M extends EnumBase>(this: Members<M>, apiId?: unknown): M | undefined;
  static fromApiId(
    this: Members<EnumBase> & { readonly fallback?: EnumBase; readonly hasMembersWithoutApiId?: boolean },
    apiId?: unknown,
  ) {
    if (!apiId && this.hasMembersWithoutApiId) return undefined;
    return this.members.find(member => member.getApiId() === (apiId ?? undefined)) ?? this.fallback;
  }

  /** A missing ID matches the first member without an ID. */
  protected static findById<M extends EnumBase>(this: { readonly members: readonly M[] }, id: unknown): M | undefined {
    return this.members.find(member => member.getId() === (id ?? undefined));
  }

  protected static findByApiId<M extends EnumBase>(
    this: { readonly members: readonly M[] },
    apiId: unknown,
  ): M | undefined {
    return this.members.find(member => member.getApiId() === (apiId ?? undefined));
  }

  static getSortedMembers<M extends EnumBase>(this: Members<M>): M[] {
    return this.members.toSorted((a, b) => a.compareTo(b));
  }

  get id() {
    return this.getId();
  }

  /**
   * The member to display. This is the member itself, except for unknown API values: `read` then creates a member that
   * overrides this property with the default.
   */
  get shown(): this | undefined {
    return this;
  }

  getMemberItem(): Readonly<R> {
    return this.memberItem;
  }

  getId(): R['id'] | R['apiId'] {
    return this.memberItem.id || this.memberItem.apiId;
  }

  getApiId(): R['apiId'] {
    return this.memberItem.apiId;
  }

  getStr() {
    return this.memberItem.str ?? '';
  }

  getStrShort() {
    return this.memberItem.strShort ?? this.getStr();
  }

  getLongName() {
    return this.memberItem.longName ?? '';
  }

  getLabel() {
    return this.memberItem.label ?? '';
  }

  getTitle() {
    return this.memberItem.title ?? '';
  }

  getDescription() {
    return this.memberItem.description ?? '';
  }

  getAbbreviation() {
    return this.memberItem.abbreviation ?? '';
  }

  getIcon() {
    return this.memberItem.icon ?? '';
  }

  getColorClass() {
    return this.memberItem.colorClass ?? '';
  }

  getColor() {
    return this.memberItem.color ?? '';
  }

  getIconClassWithColor() {
    return `${this.getIcon()} ${this.getColorClass()}`;
  }

  getSvgIcon() {
    return this.memberItem.svgIcon;
  }

  getSvgIconMap(size: IconSize) {
    return this.memberItem.svgIconMap ? this.memberItem.svgIconMap[size] : this.memberItem.svgIcon;
  }

  getPluralMapping() {
    return this.memberItem.pluralMapping;
  }

  getStrSingular(fallBackToStr = true) {
    return this.memberItem.strSingular || this.pluralKey(PluralCategoryEnum.SINGLE, fallBackToStr);
  }

  getStrPlural(fallBackToStr = true) {
    return this.memberItem.strPlural || this.pluralKey(PluralCategoryEnum.OTHER, fallBackToStr);
  }

  isDefault() {
    return this.memberItem.isDefault ?? false;
  }

  isTransientState() {
    return this.memberItem.transient ?? false;
  }

  getSortRank() {
    return this.memberItem.sortRank ?? 0;
  }

  compareTo(other?: EnumBase) {
    return other ? this.getSortRank() - other.getSortRank() : -1;
  }

  /** The translation key of the text in selection lists. */
  toString() {
    return this.memberItem.label ?? this.memberItem.str ?? '';
  }

  private pluralKey(category: PluralCategoryEnum, fallBackToStr: boolean) {
    if (this.memberItem.pluralMapping) return `${this.memberItem.pluralMapping}.${category}`;
    return fallBackToStr ? this.getStr() : '';
  }
}
