import { Component, computed, inject, input, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { DeviceStack } from '@common/devices/device-stack';
import { InventoryDevice } from '@common/devices/inventory-device';
import { askPopup } from '@mobile/blocks/ask-popup';
import { CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { InventoryService } from '@mobile/site/inventory.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

const TOO_MANY_LINKS = 'device-stack-add-device.popup-warning-max-number-trunks-exceeded';

/** Selects the switches that form a new stack or join an existing one. */
@Component({
  selector: 'app-stack-member-search',
  imports: [PAGE_PARTS, CheckboxBlockComponent, FormsModule],
  styleUrl: '../actions/actions.scss',
  styles: `
    :host {
      display: contents;
    }
  `,
  template: `
    <header [id]="pageName() + '-page-header'"><app-header [headerOptions]="headerOptions()" /></header>
    <ion-content [id]="pageName() + '-page-content'">
      <app-page-header [title]="texts() + '.header'" />
      @if (candidates.length) {
        <p>{{ introduction() }}</p>
        @for (device of candidates; track device.id) {
          @if (candidates.length === 1) {
            <div class="list-row" [id]="'detected-device-item-' + device.macAddress">
              <i aria-hidden="true" [class]="device.getIcon()"></i>
              <span class="texts">
                <span class="name">{{ device.name }}</span>
                <span class="detail">{{ device.modelStr | translate }}</span>
              </span>
            </div>
          } @else {
            <app-checkbox-block
              [id]="'detected-device-multi-radio-' + device.macAddress"
              [label]="device.name"
              [checkboxOptions]="{ iconClass: device.getIcon(), isCheckboxAfterLabel: true }"
              [disabled]="isFull() && !selected().includes(device)"
              [ngModel]="selected().includes(device)"
              (valueChange)="select(device, $event)"
            >
              <div class="choice-line description-grayed">{{ device.modelStr | translate }}</div>
            </app-checkbox-block>
          }
        }
      } @else {
        <p>{{ 'device-stack-add-device.text-no-device' | translate }}</p>
      }
      @if (isFull()) {
        <app-warning-row iconType="alert" [text]="texts() + '.warning-member-exceeded'" />
      }
    </ion-content>
    <footer>
      <app-button-square
        [id]="pageName() + '-button-missing-device-button'"
        title="device-stack-add-device.button-missing-device"
        (buttonClick)="showHelp()"
      />
      <app-button-square
        [id]="pageName() + '-add-device-button'"
        type="primary"
        [title]="buttonTitle()"
        [disabled]="!selected().length"
        (buttonClick)="add()"
      />
    </footer>
  `,
})
export class StackMemberSearchComponent {
  private readonly goTo = injectGoTo();
  private readonly popoverController = inject(PopoverController);
  private readonly pluralService = inject(PluralService);
  private readonly inventoryService = inject(InventoryService);

  readonly headerOptions = input.required<HeaderOptions>();
  /** Prefix of the translation keys. */
  readonly texts = input.required<'device-stack-create' | 'device-stack-add-device'>();
  /** The switch or stack that the selected switches join, and its name in the texts. */
  readonly target = input.required<InventoryDevice | DeviceStack>();
  readonly targetName = input.required<string>();

  readonly chosen = output<InventoryDevice[]>();

  protected readonly pageName = computed(() =>
    this.texts() === 'device-stack-create' ? 'create-stack-search' : 'add-stack-device-search',
  );
  protected readonly candidates = this.getCandidates();
  protected readonly selected = signal<InventoryDevice[]>(this.candidates.length === 1 ? this.candidates : []);
  protected readonly isFull = computed(
    () => this.candidates.length > 1 && this.selected().length + this.memberCount() >= DeviceStack.MEMBERS_COUNT_MAX,
  );
  protected readonly introduction = computed(() =>
    this.getPlural(`${this.texts()}.text-add-device`, this.candidates.length, { name: this.targetName() }),
  );
  protected readonly buttonTitle = computed(() =>
    this.getPlural(`${this.texts()}.button-add-device`, this.selected().length),
  );

  private readonly memberCount = computed(() => {
    const target = this.target();
    return target instanceof DeviceStack ? target.memberList.length : 1;
  });

  protected select(device: InventoryDevice, isSelected: boolean) {
    this.selected.update(selected => [...selected.filter(one => one !== device), ...(isSelected ? [device] : [])]);
  }

  protected async add() {
    const devices = this.selected();
    const links = [this.target(), ...devices].reduce(
      (count, { config }) => count + config.trunkPorts.getAssignedLagsCount(),
      0,
    );
    const [title, message] = ['title', 'message'].map(part =>
      this.getPlural(`${TOO_MANY_LINKS}.${part}`, devices.length),
    );
    if (
      links <= DeviceStack.LAGS_COUNT_MAX ||
      (await askPopup(this.popoverController, { title, message, confirmKey: 'popup-confirm.button-ok' }))
    )
      this.chosen.emit(devices);
  }

  protected showHelp() {
    this.goTo('..', 'add-stack-device-help-finding-device');
  }

  private getCandidates() {
    const current = this.inventoryService.getCurrentDevice();
    return (this.inventoryService.getDeviceContainer()?.getSwitchStackingAvailableOnlineDevices() ?? []).filter(
      ({ id }) => id !== current?.id,
    );
  }

  private getPlural(key: string, count: number, values?: Record<string, string>) {
    return selectPlural(this.pluralService.createPluralMapping(key, values), count) ?? '';
  }
}
