import { isAbsent, numericCompare } from '@common/core/comparators';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { TrunkPort } from '../trunk-port';
import type { EthernetPortVisual } from './ethernet-port-visual';
import type { PortSelectionContext } from './port-selection-context';

/** What a tap on a port means in one mode of the faceplate, which ports can be chosen, and what the page is told. */
export abstract class PortSelectionStrategy {
  /** As last reported, in ascending order; none before the first report. */
  selectedPortNumbers?: number[];
  protected readonly selectedPortNumberMapping = new Set<number>();
  /** Whether a panel that is disabled shows what the page has chosen. */
  readonly isShownWhileDisabled: boolean = false;

  constructor(
    protected readonly selection: PortSelectionContext,
    readonly portVisual: EthernetPortVisual,
  ) {}

  /** While neither the person nor the page has chosen a port. */
  abstract initPortsSelection(): void;

  /** After anything that the page gives has changed. */
  abstract updatePortsSelection(): void;

  protected abstract handlePortSelection(port: EthernetPortStatus): void;

  get showSelectedPortsFooter() {
    return false;
  }

  /** An access point shows its few ports by what they are for. */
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

  /** A value of the form that the panel is a control of. */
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

  /** Once the tap or the change that caused it has been dealt with. */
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
