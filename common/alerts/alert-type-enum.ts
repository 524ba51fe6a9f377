/*
 * Describes each type of alert once: its API id, the translation keys of its texts, the view for
 * its details and a few flags. `Alert` looks up its type here by API id and takes its title and
 * description keys from the getters, while `AlertFormatterService` translates them. Members may
 * copy or refer to other members, so their order of declaration matters. Optional texts are
 * returned as an empty string or undefined, depending on the getter, and callers have to expect
 * that.
 */
import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import type { SvgIconName } from '@common/core/svg-icon-name';
import { ApiAlertType, ApiYorbAlertType } from '@common/wire/health';

import { AlertViewKindEnum } from './alert-view-kind-enum';

/**
 * Text fields hold translation keys, not texts. The spec checks that each key exists in the
 * English file.
 */
interface AlertTypeRecord extends EnumRecord {
  /**
   * Required, but empty for types without a text for the cleared state.
   */
  strCleared: string;
  /** The title without the name of the entity, for screens that already display the name. */
  strNoEntity?: string;
  /**
   * Having this text is what makes a type count as a problem of a device, see
   * `getProblemAlertTypes`.
   */
  strTopologyProblem?: string;
  descriptionCleared: string;
  /** The description of an alert that was cleared by an unexpected restart. */
  descriptionClearedUnexpected?: string;
  /**
   * The key of a list of paragraphs, not of a single text.
   */
  descriptionExtended?: string;
  /**
   * Replaces `description` while an update alert is active and concerns a partial update. The next
   * field does the same once it is cleared.
   */
  descriptionPartialUpdate?: string;
  descriptionPartialUpdateCleared?: string;
  /**
   * The key of a list of texts, as is `solutions`.
   */
  causes?: string;
  solutions?: string;
  additionalSolution?: string;
  view?: AlertViewKindEnum;
  /** Not displayed anywhere yet. */
  svgIconProblem?: SvgIconName;
  /**
   * Only for alerts of a stack: the corresponding alert type for a single switch. For example, `STACK_MEMBER_DOWN` has
   * the category `MEMBER_DOWN`, whose problem text is displayed at the switch that is down.
   */
  category?: AlertTypeEnum;
  hasTroubleshootingHelp?: boolean;
  /**
   * Only for these types does `AlertFormatterService` fill in `stackName` and `deviceRole`.
   */
  isDeviceStacking?: boolean;
  isDeviceStackSpecific?: boolean;
  /**
   * Has no getter here: `Alert.hasPendingAction` reads it from the member item.
   */
  hasAction?: boolean;
}

/**
 * The texts that `texts` adds to every type it is used for. Types that lack one of them call
 * `textKeys` directly.
 */
const COMMON_TEXTS = ['str', 'strShort', 'strCleared', 'description', 'descriptionCleared'] as const;

/**
 * Builds the keys of the common texts and of the roles in `more`. For example, `texts('SITE_DOWN',
 * 'causes', 'solutions')` gives seven keys, among them `causes:
 * 'alert-type-enum.SITE_DOWN.causes'`. `Role` is limited to fields of the record, so a misspelt
 * role doesn't compile.
 */
function texts<Role extends keyof AlertTypeRecord = never>(member: string, ...more: Role[]) {
  return textKeys<(typeof COMMON_TEXTS)[number] | Role>(`alert-type-enum.${member}`, ...COMMON_TEXTS, ...more);
}

/** The types of alerts. The icon of an alert depends on its severity, not on its type. */
export class AlertTypeEnum extends EnumBase<AlertTypeRecord> {
  /**
   * Has to stay above the members: static fields are initialised from top to bottom, and the
   * `addMember` calls below need the array.
   */
  static readonly members: AlertTypeEnum[] = [];

  /**
   * `Alert` uses the two additional descriptions if the update is partial.
   */
  static readonly NEW_SOFTWARE_AVAILABLE = this.addMember({
    apiId: ApiAlertType.NewSoftwareAvailable,
    ...texts('NEW_SOFTWARE_AVAILABLE', 'descriptionPartialUpdate', 'descriptionPartialUpdateCleared'),
    view: AlertViewKindEnum.firmwareUpdate,
  });

  /** Created by the application itself when the app store has a newer version. */
  static readonly NEW_APP_AVAILABLE = this.addMember({
    id: 'newAppAvailable',
    ...textKeys('alert-type-enum.NEW_APP_AVAILABLE', 'str', 'strShort', 'description', 'solutions'),
    strCleared: '',
    descriptionCleared: '',
    view: AlertViewKindEnum.appUpdate,
  });

  /**
   * The key of `additionalSolution` is written out because its last part, 'additional-solution',
   * differs from the field name. `MEMBER_DOWN` copies this member and must be declared after it.
   */
  static readonly DEVICE_DOWN = this.addMember({
    apiId: ApiAlertType.DeviceDown,
    ...texts('DEVICE_DOWN', 'strNoEntity', 'strTopologyProblem', 'descriptionClearedUnexpected', 'causes', 'solutions'),
    additionalSolution: 'alert-type-enum.DEVICE_DOWN.additional-solution',
    view: AlertViewKindEnum.causesAndActions,
    svgIconProblem: 'status_warning',
    hasTroubleshootingHelp: true,
  });

  static readonly DEVICE_UNDERPOWERED = this.addMember({
    apiId: ApiAlertType.DeviceUnderpowered,
    ...texts(
      'DEVICE_UNDERPOWERED',
      'strNoEntity',
      'strTopologyProblem',
      'descriptionClearedUnexpected',
      'causes',
      'solutions',
    ),
    view: AlertViewKindEnum.causesAndActions,
    svgIconProblem: 'status_warning',
  });

  /**
   * `MEMBER_NOT_UPDATED` copies this member, so it must be declared first.
   */
  static readonly DEVICE_NOT_UPDATED = this.addMember({
    apiId: ApiAlertType.DeviceNotUpdated,
    ...texts(
      'DEVICE_NOT_UPDATED',
      'strNoEntity',
      'strTopologyProblem',
      'descriptionClearedUnexpected',
      'causes',
      'solutions',
    ),
    view: AlertViewKindEnum.causesAndActions,
    svgIconProblem: 'status_warning',
  });

  /**
   * A copy of `DEVICE_NOT_UPDATED` with its own id and two texts of its own, which must follow the
   * spread to take effect. It inherits `strTopologyProblem` and so counts as a problem type too.
   * It serves as the category of the stack alerts about missing updates.
   */
  static readonly MEMBER_NOT_UPDATED = this.addMember({
    ...this.DEVICE_NOT_UPDATED.getMemberItem(),
    id: 'memberNotUpdated',
    ...textKeys('alert-type-enum.MEMBER_NOT_UPDATED', 'strShort', 'strNoEntity'),
  });

  /**
   * Without `strNoEntity`, `getStrActiveNoEntity` returns the full title for this type.
   */
  static readonly SITE_DOWN = this.addMember({
    apiId: ApiAlertType.SiteDown,
    ...texts('SITE_DOWN', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
  });

  /**
   * Also the category of the two stack alerts about this fault, which refer to it and must come
   * later.
   */
  static readonly POE_PSE_FAULT = this.addMember({
    apiId: ApiAlertType.PoePseFault,
    ...texts('POE_PSE_FAULT', 'strNoEntity', 'strTopologyProblem', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    svgIconProblem: 'status_warning',
  });

  static readonly POE_PSE_PORT_DENIED = this.addMember({
    apiId: ApiAlertType.PoePsePortDenied,
    ...texts('POE_PSE_PORT_DENIED', 'strNoEntity', 'strTopologyProblem', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    svgIconProblem: 'controls_clear',
  });

  /**
   * A copy of `DEVICE_DOWN` for a switch that belongs to a stack, with its own short texts.
   * `fromApiId('deviceDown')` must still return `DEVICE_DOWN`, while this member is found by its
   * id 'memberDown'.
   */
  static readonly MEMBER_DOWN = this.addMember({
    ...this.DEVICE_DOWN.getMemberItem(),
    id: 'memberDown',
    ...textKeys('alert-type-enum.MEMBER_DOWN', 'strShort', 'strNoEntity'),
  });

  /**
   * Has no `strTopologyProblem`, so it isn't a problem type itself: the problem text comes from
   * its category. `MEMBER_DOWN` has to be declared above, or `category` would be undefined.
   */
  static readonly STACK_MEMBER_DOWN = this.addMember({
    apiId: ApiAlertType.StackMemberDown,
    ...texts('STACK_MEMBER_DOWN', 'strNoEntity', 'descriptionClearedUnexpected', 'causes', 'solutions'),
    additionalSolution: 'alert-type-enum.STACK_MEMBER_DOWN.additional-solution',
    view: AlertViewKindEnum.causesAndActions,
    category: this.MEMBER_DOWN,
    hasTroubleshootingHelp: true,
    isDeviceStacking: true,
  });

  static readonly STACK_MEMBERS_DOWN = this.addMember({
    apiId: ApiAlertType.StackMembersDown,
    ...texts('STACK_MEMBERS_DOWN', 'strNoEntity', 'descriptionClearedUnexpected', 'causes', 'solutions'),
    additionalSolution: 'alert-type-enum.STACK_MEMBERS_DOWN.additional-solution',
    view: AlertViewKindEnum.causesAndActions,
    hasTroubleshootingHelp: true,
    isDeviceStacking: true,
  });

  /**
   * Has no text for an unexpected restart, so such an alert shows the normal cleared description.
   */
  static readonly STACK_DOWN = this.addMember({
    apiId: ApiAlertType.StackDown,
    ...texts('STACK_DOWN', 'strNoEntity', 'causes', 'solutions'),
    additionalSolution: 'alert-type-enum.STACK_DOWN.additional-solution',
    view: AlertViewKindEnum.causesAndActions,
    hasTroubleshootingHelp: true,
    isDeviceStacking: true,
  });

  static readonly STACK_MISWIRED = this.addMember({
    apiId: ApiAlertType.StackMiswired,
    ...texts('STACK_MISWIRED', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    isDeviceStacking: true,
    isDeviceStackSpecific: true,
  });

  /**
   * The member name, not the longer API name, forms the translation keys. `hasAction` makes
   * `Alert.hasPendingAction` true until the alert is cleared.
   */
  static readonly STACK_TOPOLOGY_MISMATCH = this.addMember({
    apiId: ApiAlertType.StackRedundancyTopologyMismatch,
    ...texts('STACK_TOPOLOGY_MISMATCH', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    isDeviceStacking: true,
    isDeviceStackSpecific: true,
    hasAction: true,
  });

  static readonly STACK_MEMBER_POE_PSE_FAULT = this.addMember({
    apiId: ApiAlertType.StackMemberPoePseFault,
    ...texts('STACK_MEMBER_POE_PSE_FAULT', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    category: this.POE_PSE_FAULT,
    isDeviceStacking: true,
  });

  /**
   * Shares its category with the alert for one member, since the problem is displayed at a single
   * switch in both cases.
   */
  static readonly STACK_MEMBERS_POE_PSE_FAULT = this.addMember({
    apiId: ApiAlertType.StackMembersPoePseFault,
    ...texts('STACK_MEMBERS_POE_PSE_FAULT', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    category: this.POE_PSE_FAULT,
    isDeviceStacking: true,
  });

  static readonly STACK_MEMBER_POE_PSE_PORT_DENIED = this.addMember({
    apiId: ApiAlertType.StackMemberPoePsePortDenied,
    ...texts('STACK_MEMBER_POE_PSE_PORT_DENIED', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    category: this.POE_PSE_PORT_DENIED,
    isDeviceStacking: true,
  });

  static readonly STACK_MEMBERS_POE_PSE_PORT_DENIED = this.addMember({
    apiId: ApiAlertType.StackMembersPoePsePortDenied,
    ...texts('STACK_MEMBERS_POE_PSE_PORT_DENIED', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    category: this.POE_PSE_PORT_DENIED,
    isDeviceStacking: true,
  });

  /**
   * Refers to the copy for stack members, not to `DEVICE_NOT_UPDATED`, so that the short texts of
   * `MEMBER_NOT_UPDATED` apply.
   */
  static readonly STACK_MEMBER_NOT_UPDATED = this.addMember({
    apiId: ApiAlertType.StackMemberNotUpdated,
    ...texts('STACK_MEMBER_NOT_UPDATED', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    category: this.MEMBER_NOT_UPDATED,
    isDeviceStacking: true,
  });

  static readonly STACK_MEMBERS_NOT_UPDATED = this.addMember({
    apiId: ApiAlertType.StackMembersNotUpdated,
    ...texts('STACK_MEMBERS_NOT_UPDATED', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    category: this.MEMBER_NOT_UPDATED,
    isDeviceStacking: true,
  });

  /**
   * Has no solutions, so `getSolutions` returns an empty string.
   */
  static readonly WATCHLIST_ENTITY_DOWN = this.addMember({
    apiId: ApiAlertType.WatchlistEntityDown,
    ...texts('WATCHLIST_ENTITY_DOWN', 'strNoEntity', 'causes'),
    view: AlertViewKindEnum.causesAndActions,
  });

  /**
   * Its API id comes from an enum of its own. It is the only type with an extended description,
   * and it has no cleared texts: the required fields are empty strings, for which
   * `AlertFormatterService` returns empty text without a lookup.
   */
  static readonly YORB_TAKEOVER_REQUEST = this.addMember({
    apiId: ApiYorbAlertType.YorbTakeoverRequest,
    ...textKeys('alert-type-enum.YORB_TAKEOVER_REQUEST', 'str', 'strShort', 'description', 'descriptionExtended'),
    strCleared: '',
    descriptionCleared: '',
    hasAction: true,
  });

  static readonly WAN_DOWN = this.addMember({
    apiId: ApiAlertType.WanDown,
    ...texts('WAN_DOWN', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
  });

  /**
   * Offers an action while active, like `STACK_TOPOLOGY_MISMATCH`.
   */
  static readonly UPLINK_TYPE_CHANGED = this.addMember({
    apiId: ApiAlertType.UplinkTypeChanged,
    ...texts('UPLINK_TYPE_CHANGED', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
    hasAction: true,
  });

  static readonly VPN_CONNECTION_DOWN = this.addMember({
    apiId: ApiAlertType.VpnConnectionDown,
    ...texts('VPN_CONNECTION_DOWN', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
  });

  static readonly DOMAIN_DOWN = this.addMember({
    apiId: ApiAlertType.DomainDown,
    ...texts('DOMAIN_DOWN', 'strNoEntity', 'causes', 'solutions'),
    view: AlertViewKindEnum.causesAndActions,
  });

  /**
   * Filled by the first call of `getProblemAlertTypes` and shared by later calls. A member added
   * after that call would not appear in it.
   */
  private static problemTypes?: readonly AlertTypeEnum[];

  /** Returns the types of alerts that are also displayed as a problem of the affected device. */
  static getProblemAlertTypes(): readonly AlertTypeEnum[] {
    // Keeps the order of declaration. Stack alerts are not included because they have no problem
    // text; use `getCategory` to get from `STACK_MEMBER_DOWN` to `MEMBER_DOWN`, which is included.
    return (this.problemTypes ??= this.members.filter(member => member.getStrTopologyProblem()));
  }

  getStrActive() {
    return this.getStr();
  }

  /**
   * Falls back to the full title if there is no text without the name, as for `SITE_DOWN`.
   */
  getStrActiveNoEntity() {
    return this.memberItem.strNoEntity || this.getStr();
  }

  getStrCleared() {
    return this.memberItem.strCleared;
  }

  getStrTopologyProblem() {
    return this.memberItem.strTopologyProblem;
  }

  getDescriptionActive() {
    return this.getDescription();
  }

  /**
   * The special text is used only if the restart was unexpected and the type has one. With true,
   * `DEVICE_DOWN` gives 'descriptionClearedUnexpected', but `STACK_DOWN` gives
   * 'descriptionCleared'.
   */
  getDescriptionCleared(wasUnexpectedRestart = false) {
    return (wasUnexpectedRestart && this.memberItem.descriptionClearedUnexpected) || this.memberItem.descriptionCleared;
  }

  /**
   * The empty string tells `AlertFormatterService` to return no paragraphs.
   */
  getDescriptionExtended() {
    return this.memberItem.descriptionExtended ?? '';
  }

  getDescriptionPartialUpdate() {
    return this.memberItem.descriptionPartialUpdate ?? '';
  }

  getDescriptionPartialUpdateCleared() {
    return this.memberItem.descriptionPartialUpdateCleared ?? '';
  }

  getCauses() {
    return this.memberItem.causes ?? '';
  }

  getSolutions() {
    return this.memberItem.solutions ?? '';
  }

  getAdditionalSolution() {
    return this.memberItem.additionalSolution ?? '';
  }

  getView() {
    return this.memberItem.view;
  }

  /**
   * Undefined for types that don't stand for a problem of a single switch in a stack.
   */
  getCategory() {
    return this.memberItem.category;
  }

  getSvgIconProblem() {
    return this.memberItem.svgIconProblem;
  }

  hasTroubleshootingHelp() {
    return this.memberItem.hasTroubleshootingHelp ?? false;
  }

  isDeviceStacking() {
    return this.memberItem.isDeviceStacking ?? false;
  }

  isDeviceStackSpecific() {
    return this.memberItem.isDeviceStackSpecific ?? false;
  }
}
