import {
  afterNextRender,
  Component,
  DestroyRef,
  DoCheck,
  ElementRef,
  inject,
  Injector,
  input,
  NgZone,
  OnChanges,
  SimpleChanges,
  ViewEncapsulation,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import type { DeviceDetail } from '@common/devices/device-detail';
import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import type { PortMapping } from '@common/networks/device-port-mappings';
import type { WiredNetwork } from '@common/networks/wired-network';
import type { WanConfig } from '@common/wan/wan-config';
import { TranslatePipe } from '@ngx-translate/core';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { PoeSchedulePortMapping } from '../poe-schedule-device-mapping';
import { DeviceFaceplateLayout } from './device-faceplate-layout';
import { EthernetPortVisual } from './ethernet-port-visual';
import { drawRail, FaceplateRail } from './faceplate-rail';
import { drawAccessPoint, drawSwitch, FaceplateSection } from './faceplate-section';
import { PortSelectionContext, WanAssignmentPort } from './port-selection-context';
import type { PortSelectionStrategy } from './port-selection-strategy';
import { PortSelectionStrategyFactory } from './port-selection-strategy-factory';
import { PortTile, PortTileOptions } from './port-tile';
import { PortTilesDirective } from './port-tiles.directive';

/**
 * The faceplate of one device or stack member, for selecting ports. `portVisual` decides what the ports show and what a
 * tap does. As a form control, its value is the list of selected port numbers.
 */
@Component({
  selector: 'lib-ethernet-ports-panel',
  imports: [PortTilesDirective, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  // One listener for all ports, because adding a listener to each port takes as long as rendering it.
  host: { '(click)': 'onClick($event.target)' },
  templateUrl: './ethernet-ports-panel.component.html',
  styleUrls: ['./port-states.scss', './ethernet-ports-panel.component.scss'],
})
export class EthernetPortsPanelComponent extends ValueAccessorBase<number[]> implements OnChanges, DoCheck {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly zone = inject(NgZone);
  private readonly selection = new PortSelectionContext();

  readonly portVisual = input(EthernetPortVisual.STATUS);
  readonly device = input<InventoryDevice>();
  readonly deviceStack = input<DeviceStack | null>();
  readonly showSelectedMemberList = input(true);
  /** The port that is selected until the user selects another one. */
  readonly initialPortNumber = input<number | null>();
  readonly trunkNumber = input<number | null>();
  readonly wiredNetwork = input<WiredNetwork | null>();
  readonly wan = input<WanConfig | null>();
  readonly networkAssignmentPortMapping = input<PortMapping[] | null>();
  readonly wanAssignmentPort = input<WanAssignmentPort | null>();
  readonly poeSchedulePortMappings = input<PoeSchedulePortMapping[] | null>();
  readonly mirrorDestinationPortNumber = input<number | null>();
  readonly mirroredPortNumbers = input<number[] | null>();
  /**
   * Redraws the ports whenever its value changes. Use it after modifying the object or array of another input in place,
   * because Angular doesn't detect such a change.
   */
  readonly changeTrigger = input<unknown>();
  readonly disabled = input(false);
  readonly readonly = input(false);

  readonly selectedPortChange = outputFromObservable(this.selection.selectedPortChange);
  readonly selectedTrunkChange = outputFromObservable(this.selection.selectedTrunkChange);
  readonly mirroredPortNumbersChange = outputFromObservable(this.selection.portMirroring.mirroredPortNumbersChange);
  readonly networkAssignmentPortMappingChange = outputFromObservable(
    this.selection.networkAssignment.portMappingsChange,
  );
  readonly wanAssignmentPortChange = outputFromObservable(this.selection.wanNetworkAssignmentPort.assignmentPortChange);
  readonly poeSchedulePortMappingsChange = outputFromObservable(this.selection.powerSchedule.portMappingsChange);

  protected portsVisualDef?: PortSelectionStrategy;
  protected sections: FaceplateSection[] = [];
  protected rail?: FaceplateRail;
  private portsAdapter?: DeviceFaceplateLayout;
  private config?: DeviceDetail;
  private hasNewInputs = false;

  constructor() {
    super();
    this.selection.onChangeCb = portNumbers => (this.value = portNumbers);
    afterNextRender(() => this.trackVisiblePorts());
  }

  protected get isDisabled() {
    return this.disabled() || this.isControlDisabled();
  }

  protected get isDimmed() {
    return this.isDisabled && (this.config?.lanPorts.length ?? 0) > 1;
  }

  ngOnChanges(changes: SimpleChanges<EthernetPortsPanelComponent>) {
    const { selection } = this;
    selection.deviceStack = this.deviceStack();
    selection.showSelectedMemberList = this.showSelectedMemberList();
    selection.wan = this.wan();
    selection.network.wiredNetwork = this.wiredNetwork();
    selection.networkAssignment.portMappings = this.networkAssignmentPortMapping();
    selection.wanNetworkAssignmentPort.assignmentPort = this.wanAssignmentPort();
    selection.powerSchedule.portMappings = this.poeSchedulePortMappings();
    selection.portMirroring.mirrorDestinationPortNumber = this.mirrorDestinationPortNumber();
    // A tap can change the following two values, too. Overwrite them only if the page has set the input to a new value.
    if (changes.trunkNumber) selection.linkAgg.trunkNumber = this.trunkNumber();
    if (changes.mirroredPortNumbers) selection.portMirroring.mirroredPortNumbers = this.mirroredPortNumbers();
    // After a tap, the page passes the selected port back as `initialPortNumber`. Don't redraw the ports then, because
    // they already show this selection.
    const isOwnSelection =
      Object.keys(changes).join() === 'initialPortNumber' && selection.userSelectedPortNumber !== undefined;
    this.hasNewInputs ||= !isOwnSelection;
  }

  /**
   * Updates the ports after a change. `ngOnChanges` isn't enough: polling can set a new configuration on the same
   * device object, which doesn't change any input.
   */
  ngDoCheck() {
    const device = this.device();
    if (!device || (!this.hasNewInputs && device.config === this.config)) return;
    this.hasNewInputs = false;
    const isOtherConfig = device.config !== this.config;
    const isOtherDevice = device.config.id !== this.config?.id;
    const isOtherMode = this.portsVisualDef?.portVisual !== this.portVisual();
    if (isOtherConfig) this.setDevice(device);
    if (isOtherMode) {
      this.portsVisualDef = PortSelectionStrategyFactory.getVisualDef(this.portVisual(), this.selection);
      // The form may have set the value before there was a device.
      if (this.ngControl && this.value) this.portsVisualDef.writePortSelection(this.value);
    }
    if (!this.isDisabled || this.portsVisualDef?.isShownWhileDisabled)
      this.updateSelection(isOtherConfig || isOtherMode);
    this.draw();
    if (isOtherDevice || isOtherMode) this.scrollToSelection();
  }

  override writeValue(portNumbers?: number[]) {
    super.writeValue(portNumbers);
    this.portsVisualDef?.writePortSelection(portNumbers);
    this.draw();
  }

  override setDisabledState(isDisabled: boolean) {
    super.setDisabledState(isDisabled);
    this.draw();
  }

  protected onClick(target: EventTarget | null) {
    const buttons = [...this.element.querySelectorAll('.ethernet-port')];
    const index = buttons.findIndex(button => button.contains(target as Node));
    const tile = this.sections.flatMap(({ tiles }) => tiles)[index];
    if (tile) this.onPortClick(tile.port);
  }

  private onPortClick(port: EthernetPortStatus) {
    if (this.readonly() || this.isPortDisabled(port)) return;
    this.selection.userSelectedPortNumber = port.portNumber;
    this.portsVisualDef?.onPortClick(port);
    this.draw();
  }

  private setDevice(device: InventoryDevice) {
    const { selection, config: previous } = this;
    const { config, model } = device;
    const portVisual = this.portVisual();
    selection.device = device;
    this.config = config;
    if ((selection.userSelectedPortNumber ?? 0) > config.ethernetPorts.length)
      selection.userSelectedPortNumber = config.ethernetPorts[0]?.portNumber;
    if (previous && previous.id !== config.id && config.deviceStackId) {
      if (portVisual === EthernetPortVisual.LINK_AGG) selection.linkAgg.trunkNumber = undefined;
      if (portVisual === EthernetPortVisual.LINK_AGG || portVisual === EthernetPortVisual.LINK_AGG_EDIT)
        selection.userSelectedPortNumber = undefined;
    }
    const { ethPortsTemplate } = model.getMemberItem();
    if (this.portsAdapter?.ethPortsTemplate !== ethPortsTemplate)
      this.portsAdapter = new DeviceFaceplateLayout(ethPortsTemplate);
  }

  private updateSelection(isNew: boolean) {
    const { portsVisualDef, selection } = this;
    const initialPortNumber = this.initialPortNumber() ?? undefined;
    if (isNew && selection.userSelectedPortNumber === undefined && initialPortNumber === undefined)
      portsVisualDef?.initPortsSelection();
    else {
      selection.userSelectedPortNumber ??= initialPortNumber;
      portsVisualDef?.updatePortsSelection();
    }
    portsVisualDef?.syncPortsSelection();
  }

  private draw() {
    const { config, portsAdapter, portsVisualDef, selection } = this;
    this.sections = [];
    this.rail = undefined;
    if (!config?.hasEthernetPorts || !portsAdapter || !portsVisualDef) return;
    const isAccessPoint = portsVisualDef.canShowApPortsView();
    const drawPort = (port: EthernetPortStatus, options?: PortTileOptions) => {
      const isDisabled = !isAccessPoint && this.isPortDisabled(port);
      return new PortTile(
        portsVisualDef.portVisual,
        { port, selection, isSelected: portsVisualDef.isSelected(port), isDisabled, isReadonly: this.readonly() },
        options,
      );
    };
    if (isAccessPoint) this.sections = drawAccessPoint(config, portsAdapter, drawPort);
    else if (portsVisualDef.canShowSwitchPortsView()) {
      this.sections = drawSwitch(config, portsAdapter, drawPort);
      this.rail = drawRail(this.sections);
    }
  }

  private isPortDisabled(port: EthernetPortStatus) {
    return this.isDisabled || !!this.portsVisualDef?.isDisabled(port);
  }

  /**
   * Updates the rail, a small overview of all ports: moves the frame around the visible ports when the user scrolls,
   * and hides the rail if all ports are visible.
   */
  private trackVisiblePorts() {
    const updateFrame = () => {
      const scroller = this.element.querySelector('.faceplate-scroller');
      const faceplate = scroller?.firstElementChild as HTMLElement | null | undefined;
      if (!scroller?.clientWidth || !faceplate) return;
      const { clientWidth, scrollLeft, scrollWidth } = scroller;
      // compare with the width of the panel, not of `.faceplate-frame`: the class `shows-all-ports` changes the width
      // of that frame
      const edge = parseFloat(getComputedStyle(faceplate.closest('.faceplate-frame')!).marginInlineStart);
      this.element.classList.toggle('shows-all-ports', faceplate.offsetWidth <= this.element.clientWidth - 2 * edge);
      this.element.style.setProperty('--from', `${(scrollLeft / scrollWidth) * 100}%`);
      this.element.style.setProperty('--to', `${(1 - (scrollLeft + clientWidth) / scrollWidth) * 100}%`);
    };
    // a listener in the template would trigger change detection for every pixel
    this.zone.runOutsideAngular(() =>
      this.element.addEventListener('scroll', updateFrame, { capture: true, passive: true }),
    );
    const observer = new ResizeObserver(updateFrame);
    observer.observe(this.element);
    this.destroyRef.onDestroy(() => observer.disconnect());
  }

  /**
   * Scrolls to a preselected port that isn't visible. Uses a `ResizeObserver`, which runs after the layout but before
   * the page is painted, so that the user doesn't see the ports move.
   */
  private scrollToSelection() {
    const scroll = () => {
      const scroller = this.element.querySelector('.faceplate-scroller');
      const tile = scroller?.querySelector<HTMLElement>('.selected');
      if (!scroller || !tile) return;
      const { offsetLeft, offsetWidth } = tile;
      const isVisible =
        offsetLeft >= scroller.scrollLeft && offsetLeft + offsetWidth <= scroller.scrollLeft + scroller.clientWidth;
      if (!isVisible) scroller.scrollLeft = offsetLeft - (scroller.clientWidth - offsetWidth) / 2;
    };
    const observe = () => {
      const observer = new ResizeObserver(() => {
        observer.disconnect();
        scroll();
      });
      observer.observe(this.element);
    };
    afterNextRender(observe, { injector: this.injector });
  }
}
