import { Component, inject, input, output } from '@angular/core';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { ChoiceSheetService } from './choice-sheet.service';
import type { SelectItem } from './fields/select-block.component';

/**
 * A line below the header that says which data the page shows, for example how it is sorted or filtered. With
 * `selectItems`, the user can select another option.
 */
@Component({
  selector: 'app-sub-banner',
  imports: [TranslatePipe],
  template: `
    @let text = label() | translate;
    @if (selectItems()) {
      <button
        type="button"
        class="link-text"
        aria-haspopup="dialog"
        [disabled]="readonly() || isControlDisabled()"
        (click)="choose()"
        (blur)="touch()"
      >
        {{ text }}<i aria-hidden="true" class="qv-carat-down"></i>
      </button>
    } @else {
      <div>{{ text }}</div>
    }
  `,
  styles: `
    :host {
      display: block;
      border-bottom: 1px solid var(--qv-line);
      background: var(--qv-background);
      font-size: var(--qv-text-small);
    }
    /* inside a header, draws only the upper border: the header already has a lower one */
    :host-context(header) {
      border-block: 1px solid var(--qv-line);
      border-bottom: 0;
    }
    button,
    div {
      display: flex;
      align-items: center;
      gap: var(--qv-space-1);
      box-sizing: border-box;
      width: 100%;
      min-height: var(--qv-touch);
      padding: var(--qv-space-2) var(--qv-space-4);
      text-align: start;
    }
    button {
      line-height: 1;
    }
    button:active {
      background: var(--qv-accent-wash);
    }
    button:disabled {
      color: inherit;
      i {
        display: none;
      }
    }
    i {
      font-size: 1.125rem;
    }
  `,
})
export class SubBannerComponent extends ValueAccessorBase<string> {
  private readonly choiceSheet = inject(ChoiceSheetService);
  private readonly translateService = inject(TranslateService);

  readonly label = input('');
  readonly cancelText = input('popup-confirm.button-cancel');
  /** Title of the sheet. */
  readonly selectTitle = input('');
  readonly selectItems = input<SelectItem[]>();
  readonly readonly = input(false);

  readonly valueChange = output<string>();

  override writeValue(value?: string | null) {
    super.writeValue(value ?? '');
  }

  protected async choose() {
    const items = this.selectItems() ?? [];
    const selectedIndex = items.findIndex(({ id }) => id === this.value);
    const translate = (key: string) => (key ? (this.translateService.instant(key) as string) : '');
    const chosen = await this.choiceSheet.choose({
      title: translate(this.selectTitle() || this.label()),
      closeText: translate(this.cancelText()),
      options: items.map(({ value }) => translate(value)),
      chosen: selectedIndex,
    });
    if (chosen === undefined || chosen === selectedIndex) return;
    this.value = items[chosen].id;
    this.valueChange.emit(items[chosen].id);
  }
}
