import { isAbsent, numericCompare } from '@common/core/comparators';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { TrunkPort } from '../trunk-port';
import type { EthernetPortVisual } from './ethernet-port-visual';
import type { PortSelectionContext } from './port-selection-context';

/**
 * Handles the selection in one mode of the faceplate: what a tap does, which ports are disabled, and what is reported
 * to the page.
 */
export abstract class PortSelectionStrategy {
  /** The selected ports that were last reported to the page, in ascending order. Undefined before the first report. */
  selectedPortNumbers?: number[];
  protected readonly selectedPortNumberMapping = new Set<number>();
  /** Whether a disabled panel shows the selection. */
  readonly isShownWhileDisabled: boolean = false;

  constructor(
    protected readonly selection: PortSelectionContext,
    readonly portVisual: EthernetPortVisual,
  ) {}

  /** Selects the initial ports if neither the user nor the page has selected any. */
  abstract initPortsSelection(): void;

  /** Updates the selection after an input of the panel has changed. */
  abstract updatePortsSelection(): void;

  protected abstract handlePortSelection(port: EthernetPortStatus): void;

  get showSelectedPortsFooter() {
    return false;
  }

  /** Whether to group the ports into WAN and LAN, as on access points. */
  canShowApPortsView() {
    return !this.hasSwitching;
  }

  canShowSwitchPortsView() {
    return this.hasSwitching && this.device.config.hasEthernetPorts;
  }

  isSelected({ portNumber }: EthernetPortStatus) {
    return this.selectedPortNumberMapping.has(portNumber!);
  }

  isDisabled(_port: EthernetPortStatus) {
    return false;
  }

  getErrorMessageKey() {
    return '';
  }

  onPortClick(port: EthernetPortStatus) {
    this.handlePortSelection(port);
    this.syncPortsSelection();
  }

  /** Called when the form sets the selected ports. Overridden by the strategies that are used in forms. */
  writePortSelection(_portNumbers?: number[] | null) {}

  syncPortsSelection() {
    const previous = this.selectedPortNumbers;
    this.selectedPortNumbers = [...this.selectedPortNumberMapping].sort(numericCompare);
    this.selection.userSelectedPortNumber ??= this.selectedPortNumbers[0];
    if (!this.hasSelectionChanged(previous)) return;
    this.selection.onChangeCb?.(this.selectedPortNumbers);
    this.syncPortsSelectionChanged();
  }

  protected syncPortsSelectionChanged() {}

  protected get device() {
    return this.selection.device;
  }

  protected get hasSwitching() {
    return !!this.device.capabilities.has.switching;
  }

  protected selectFirstPort() {
    this.selectSinglePortNumber(this.device.config.findFirstPort()?.portNumber);
  }

  protected selectSinglePort({ portNumber }: EthernetPortStatus) {
    this.selectSinglePortNumber(portNumber);
  }

  protected selectSinglePortNumber(portNumber?: number) {
    this.selectOnly(isAbsent(portNumber) ? [] : [portNumber]);
  }

  protected selectOnly(portNumbers: readonly number[]) {
    this.selectedPortNumberMapping.clear();
    for (const portNumber of portNumbers) this.selectedPortNumberMapping.add(portNumber);
  }

  protected getTrunkMembers() {
    return this.device.config
      .getTrunkPortMembers(this.selection.linkAgg.trunkNumber)
      .filter(portNumber => portNumber !== undefined);
  }

  /**
   * Emits the selected port and its link aggregation. Delayed, because the page must not change during change
   * detection.
   */
  protected reportSelectedPort(findTrunk: (port?: EthernetPortStatus) => TrunkPort | undefined) {
    const { selection } = this;
    setTimeout(() => {
      const port = this.device.config.findEthernetPort(selection.userSelectedPortNumber);
      selection.selectedPortChange.next(port);
      selection.selectedTrunkChange.next(findTrunk(port));
    });
  }

  private hasSelectionChanged(previous?: readonly number[]) {
    return (
      previous?.length !== this.selectedPortNumbers?.length ||
      !previous?.every(portNumber => this.selectedPortNumberMapping.has(portNumber))
    );
  }
}
