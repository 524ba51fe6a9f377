/*
 * Translates the state of one port into the class, icon, text and description that suit the
 * current mode. `getPortAppearance` picks the function for the mode from `APPEARANCES` and then
 * fills in the WAN label. The modes for status, link aggregations and networks colour a port by
 * its live state through `getStatusClass`, whereas the assignment modes look up a record for the
 * port in the selection context. Results are built anew on each call, so nothing here has to be
 * reset between calls.
 */
import { TranslateSingleton } from '@common/core/translate-singleton';
import type { DeviceModelEnum } from '@common/devices/device-model-enum';

import type { EthernetPortStatus } from '../ethernet-port-status';
import { EthernetPortTaggingEnum } from '../ethernet-port-tagging-enum';
import { NetworkPersonalityEnum } from '../network-personality-enum';
import { EthernetPortVisual } from './ethernet-port-visual';
import type { PortSelectionContext } from './port-selection-context';

const { ABSENT, EXCLUDED, FORBIDDEN, TAGGED, UNTAGGED } = EthernetPortTaggingEnum;

export interface PortState {
  port: EthernetPortStatus;
  isSelected: boolean;
  isDisabled: boolean;
  /** Whether the port can't be selected, although it looks like an enabled port. */
  isReadonly: boolean;
  /**
   * Holds what the ports have in common: the device, the network and the link aggregation or
   * assignment being edited.
   */
  selection: PortSelectionContext;
}

/** The appearance of one port. */
export interface PortAppearance {
  contentClass?: string;
  icon?: string;
  /**
   * A trunk number or the abbreviation of a tagging state, depending on the mode.
   */
  text?: string | number;
  /** Draws only the outline, in the colour of the port's state. */
  isEmpty?: boolean;
  /**
   * If a mode leaves this out, it follows from the personality of the port.
   */
  hasWanLabel?: boolean;
  /** The state of the port as text, for screen readers. */
  description?: string[];
  /** Whether the port is assigned to the WAN or the power schedule. Only set in the modes for these assignments. */
  isOn?: boolean;
}

export function getPortAppearance(portVisual: EthernetPortVisual, state: PortState): PortAppearance {
  const appearance = APPEARANCES[portVisual](state);
  // `??=` fills in only a missing value. The WAN assignment mode sets `false` on purpose for a
  // port without an assignment, and that must survive even if the port's personality is WAN.
  appearance.hasWanLabel ??= state.port.personality === NetworkPersonalityEnum.WAN;
  return appearance;
}

/**
 * The `Record` type makes the compiler demand an entry for each mode, so a new mode can't be
 * forgotten here.
 */
const APPEARANCES: Record<EthernetPortVisual, (state: PortState) => PortAppearance> = {
  [EthernetPortVisual.STATUS]: getStatusAppearance,
  [EthernetPortVisual.CABLE_TEST]: getStatusAppearance,

  [EthernetPortVisual.LINK_AGG]: state => ({
    contentClass: getStatusClass(state),
    text: state.port.trunkNumber,
    isEmpty: !state.port.hasTrunkAssigned,
    description: [getTrunkName(state)],
  }),

  [EthernetPortVisual.NETWORK]: state => {
    // `undefined` and `EXCLUDED` both give an outline only, but `EXCLUDED` still has a description
    // for screen readers.
    const tagging = getPortTagging(state);
    return {
      contentClass: getStatusClass(state),
      text: tagging?.getAbbreviation(),
      isEmpty: !tagging || tagging === EXCLUDED,
      description: [translate(tagging?.getStr())],
    };
  },

  [EthernetPortVisual.LINK_AGG_EDIT]: state => {
    const { port, isSelected, isDisabled, selection } = state;
    const { trunkNumber } = selection.linkAgg;
    // While link aggregation 3 is edited, a disabled member of 5 is filled and shows 5, a selected
    // port is filled and shows 3, and a free port is an empty outline. If the edited one has no
    // number yet, selected ports are filled without text.
    const isInOtherTrunk = port.hasTrunkAssigned && port.trunkNumber !== trunkNumber;
    return {
      text: isDisabled ? port.trunkNumber : isSelected ? (trunkNumber ?? undefined) : undefined,
      isEmpty: !isSelected && !isInOtherTrunk,
      description: isInOtherTrunk ? [getTrunkName(state)] : [],
    };
  },

  [EthernetPortVisual.PORT_MIRRORING_EDIT]: ({ port, isSelected, selection }) => ({
    icon: isSelected ? 'qv-checkmark' : '',
    isEmpty: !isSelected,
    description:
      port.portNumber === selection.portMirroring.mirrorDestinationPortNumber
        ? [translate('device-details.ethernet-ports.port-mirroring')]
        : [],
  }),

  [EthernetPortVisual.NETWORK_ASSIGNMENT]: ({ port, selection }) => {
    const portMapping = selection.networkAssignment.find(port.portNumber);
    const mapping = portMapping?.mapping.shown;
    // The icon of a connected device takes precedence over the cloud of an uplink.
    const connectedIcon = getConnectedDeviceIcon(port, portMapping) || (portMapping?.isUplink ? 'qv-cloud' : '');
    if (mapping === TAGGED || mapping === UNTAGGED) {
      return {
        contentClass: 'vlan-port-assignment',
        text: mapping.getAbbreviation(),
        description: [translate(mapping.getStr())],
      };
    }
    // From here on the network isn't assigned: the mapping is absent or forbidden, or the port has
    // no record. Only forbidden ports are filled and can carry an icon.
    const isForbidden = mapping === FORBIDDEN;
    // The phone appears only on a forbidden port of a voice network, and only if no other icon
    // applies.
    const hasVoiceClient = !!selection.network.wiredNetwork?.isVoiceNetwork && !!portMapping?.isVoiceClientConnected;
    return {
      contentClass: isForbidden ? 'port-configuration-forbidden' : 'vlan-port-assignment',
      icon: isForbidden ? connectedIcon || (hasVoiceClient ? 'qv-phone' : '') : '',
      text: connectedIcon ? undefined : portMapping?.memberOfTrunkNumber,
      isEmpty: !isForbidden,
      description: mapping === ABSENT ? [translate(EXCLUDED.getStr())] : [],
    };
  },

  [EthernetPortVisual.WAN_NETWORK_ASSIGNMENT]: ({ port, selection }) => {
    const { wan, wanNetworkAssignmentPort } = selection;
    const { assignmentPort } = wanNetworkAssignmentPort;
    const isLan = port.personality === NetworkPersonalityEnum.LAN;
    // Ignores the saved port of the WAN being edited, because its current place is
    // `assignmentPort`. If that WAN moves from port 1 to port 2, port 1 loses its label at once,
    // although its `wan` still has the same ID.
    const otherWan = isLan || port.wan?.id === wan?.id ? undefined : port.wan;
    const isAssigned = assignmentPort?.portNumber === port.portNumber;
    const assignment = isAssigned ? assignmentPort : otherWan;
    // Stays `undefined` without an assignment, so that the port gets neither text nor a
    // description.
    const tagging = assignment && (assignment.vlanTagged ? TAGGED : UNTAGGED);
    return {
      contentClass: wan && port.canAssignWan(wan) ? 'vlan-port-assignment' : 'port-configuration-forbidden',
      icon: isLan ? getConnectedDeviceIcon(port, port) || (port.isUplink ? 'qv-cloud' : '') : '',
      text: tagging?.getAbbreviation(),
      hasWanLabel: !!assignment,
      isEmpty: !assignment,
      description: [translate(tagging?.getStr())],
      isOn: isAssigned,
    };
  },

  [EthernetPortVisual.POWER_SCHEDULE_PORT_ASSIGNMENT]: ({ port, selection }) => {
    const mapping = selection.powerSchedule.find(port.portNumber);
    const connectedIcon = getConnectedDeviceIcon(port, mapping);
    // Once the schedule is on, its icon replaces that of the connected device.
    if (mapping?.isPoeScheduleAllowed) {
      return {
        contentClass: 'power-schedule-assignment',
        icon: mapping.usePoeSchedule ? 'qv-poe-schedule' : connectedIcon,
        isEmpty: !mapping.usePoeSchedule,
        isOn: mapping.usePoeSchedule,
      };
    }
    // The first match wins: uplink, mirroring destination, then connected device. The trunk number
    // is shown only if none of them gives an icon. A port without a record ends up here too.
    const icon = mapping?.isUplink ? 'qv-cloud' : mapping?.isDestinationMirroringPort ? 'qv-mirroring' : connectedIcon;
    return {
      contentClass: 'power-schedule-not-allowed',
      icon,
      text: icon ? undefined : mapping?.memberOfTrunkNumber,
      isOn: false,
    };
  },
};

/**
 * The icon shows only the most important state of the port. The description, for screen readers, contains all states.
 */
function getStatusAppearance(state: PortState): PortAppearance {
  const { port, selection } = state;
  const { device } = selection;
  const isPoePowered = device.isPoePoweredPort(port);
  const own = port.getPortIconDescriptionInfo(true, isPoePowered);
  const connected = port.getAutoConfiguredIconInfo(device.isSameStack(port.directlyConnectedStackId));
  const other = port.getOtherIconInfo(isPoePowered, false, false);
  // If the link aggregation has a status label of its own, it replaces the labels of the port.
  const trunkStatus = getTrunk(state)?.getTrunkStatusLabel();
  return {
    contentClass: getStatusClass(state),
    icon: own.icon || connected.icon || other.icon,
    description: [
      translate(...(trunkStatus ? [trunkStatus] : port.getPortStatusLabels(device.isOverTheAirConnectivity))),
      translate(own.description),
      connected.icon && translate(connected.description, port.getDirectlyConnectedDeviceName()),
      translate(other.description),
    ],
  };
}

const getTrunk = ({ port, selection }: PortState) => selection.findTrunkPort(port.trunkNumber);

const getTrunkName = (state: PortState) => getTrunk(state)?.getDisplayName() ?? '';

/** Displays the ports of an inactive link aggregation as inactive. */
function getStatusClass(state: PortState) {
  // `||` also skips an empty class, so a link aggregation without a special status leaves the
  // colour to the port.
  return (
    getTrunk(state)?.getTrunkStatusClass() ||
    state.port.getPortStatusClass(state.selection.device.isOverTheAirConnectivity)
  );
}

function getPortTagging(state: PortState) {
  const { port, selection } = state;
  // Comes first, so that a port which can't serve as a downlink is excluded whatever its tagging
  // says.
  if (!port.canBeUsedAsDownlink(selection.device.isOverTheAirConnectivity)) return EXCLUDED;
  // For a member, the tagging of the link aggregation counts, not that of the port.
  return (getTrunk(state) ?? port).getTaggingForNetwork(selection.network.wiredNetwork ?? undefined);
}

/**
 * `connection` is either an assignment record or the port itself. The result is an empty string if
 * no model is known, so that callers can go on to their next choice with `||`.
 */
function getConnectedDeviceIcon(
  port: EthernetPortStatus,
  connection?: { directlyConnectedDeviceModel?: DeviceModelEnum | null },
) {
  if (!connection?.directlyConnectedDeviceModel) return '';
  return port.directlyConnectedStackId ? 'qv-switch-stacking' : connection.directlyConnectedDeviceModel.getIcon();
}

/**
 * Leaves out missing keys and empty texts before joining, so `undefined` between two keys leaves
 * no double space. Without any text the result is an empty string.
 */
function translate(...keys: (string | undefined)[]) {
  return keys
    .map(key => key && TranslateSingleton.translateIfReady(key).trim())
    .filter(Boolean)
    .join(' ');
}
