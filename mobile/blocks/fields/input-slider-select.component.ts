import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  input,
  OnChanges,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { toDisplayedValue } from '@common/forms/form-controls';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonRange } from '@ionic/angular/ion-range';
import type { RangeCustomEvent } from '@ionic/core/components';
import { NEVER, Observable, scan, switchMap } from 'rxjs';

import { ReadonlyControlDirective } from './readonly-control.directive';

/** Minimum distance in px between two texts below the bar, in addition to their padding. */
const MIN_TEXT_GAP = 4;

/**
 * A slider for the values of a list. With `range`, it has two handles, and its value is a list with the lower value
 * first.
 */
@Component({
  selector: 'app-input-slider-select',
  imports: [IonRange, ReadonlyControlDirective],
  templateUrl: './input-slider-select.component.html',
  styleUrl: './input-slider-select.component.scss',
})
export class InputSliderSelectComponent<T = unknown> extends ValueAccessorBase<T | T[]> implements OnChanges {
  readonly name = input<string>();
  readonly formControlName = input<string | number | null>();
  /** The translated text, not a translation key. */
  readonly label = input<string>();
  /** Accessible name, for a slider whose heading is outside this component. */
  readonly heading = input<string>();
  readonly options = input<T[]>([]);
  readonly translateFunc = input<(value: T) => string>();
  readonly range = input<boolean>();
  /** Width in px. If it is missing, the slider takes the available width. */
  readonly width = input<number>();
  readonly readonly = input(false);
  readonly showTicks = input(true);
  readonly showTicksValues = input(true);
  /** The page emits here when the slider has to draw the texts again, for example after it has become visible. */
  readonly manualRefresh = input<Observable<unknown>>();

  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly change = output<T | T[]>();

  private readonly slider = viewChild.required<unknown, ElementRef<HTMLIonRangeElement>>(IonRange, {
    read: ElementRef,
  });
  private readonly refreshes = toSignal(
    toObservable(this.manualRefresh).pipe(
      switchMap(refreshes => refreshes ?? NEVER),
      scan(count => count + 1, 0),
    ),
  );
  /** The selected values, the lower one first. */
  private readonly values = signal<T[]>([]);
  private readonly selectedIndexes = computed(() =>
    this.values().map(value => Math.max(this.options().indexOf(toDisplayedValue(value) as T), 0)),
  );

  protected readonly last = computed(() => Math.max(this.options().length - 1, 1));
  protected readonly isFixed = computed(() => this.readonly() || this.isControlDisabled() || this.options().length < 2);

  /**
   * A function that returns the text for an index in `options`. Ionic only updates the texts if it gets a new function,
   * so this signal creates a new function whenever a text may have changed.
   */
  protected readonly textAt = computed(() => {
    this.refreshes();
    const [options, values, translate] = [this.options(), this.values(), this.translateFunc()];
    const selectedIndexes = this.selectedIndexes();
    return (index: number) => {
      const handle = selectedIndexes.indexOf(index);
      const value = handle < 0 ? options[index] : values[handle];
      return translate?.(value) ?? String(value ?? '');
    };
  });

  protected readonly tickTexts = computed(() => {
    const last = this.last();
    const texts = this.options()
      .map((_, index) => ({ index, text: this.textAt()(index), isChosen: this.selectedIndexes().includes(index) }))
      .filter(({ text }) => text);
    return texts.map((tick, position) => {
      // each text may extend halfway to its neighbours, so that texts don't overlap
      const steps = Math.min(
        tick.index - (texts[position - 1]?.index ?? -last),
        (texts[position + 1]?.index ?? 2 * last) - tick.index,
      );
      return { ...tick, offset: tick.index / last, widthShare: steps / last };
    });
  });

  constructor() {
    super();
    afterRenderEffect(() => {
      const slider = this.slider().nativeElement;
      this.textAt();
      // waits for the next frame: the slider ignores a new value until Ionic has initialised it
      requestAnimationFrame(() => {
        const [lower, upper] = this.selectedIndexes();
        slider.value = this.range() ? { lower, upper } : lower;
        requestAnimationFrame(() => this.layOutTexts(slider));
      });
    });
  }

  ngOnChanges() {
    this.setName(this.name() ?? String(this.formControlName() ?? ''));
    const options = this.options();
    const lower = options.find(option => option === this.values()[0]) ?? options[0];
    const upper = options.find(option => option === this.values()[1]) ?? lower;
    this.values.set(this.range() ? [lower, upper] : [lower]);
  }

  override writeValue(value?: T | T[] | null) {
    super.writeValue(value ?? undefined);
    if (value !== undefined && value !== null) this.values.set([value].flat() as T[]);
  }

  protected onRangeInput({ detail }: RangeCustomEvent) {
    const indexes = typeof detail.value === 'number' ? [detail.value] : [detail.value.lower, detail.value.upper];
    if (indexes.every((index, handle) => index === this.selectedIndexes()[handle])) return;
    this.values.set(indexes.map(index => this.options()[index]));
  }

  protected onKnobMoveEnd() {
    const value = this.range() ? [...this.values()] : this.values()[0];
    this.value = value;
    this.change.emit(value);
  }

  private layOutTexts({ parentElement, shadowRoot }: HTMLIonRangeElement) {
    // if the texts below the bar overlap, the class `crowded` hides all except the first and the last one, and shows
    // the selected value above the handle
    const row = parentElement?.querySelector('.tick-texts');
    parentElement?.classList.remove('crowded');
    parentElement?.classList.toggle('crowded', !!row && hasOverlappingTexts(row));
    // screen readers get the text: Ionic would only give them the index
    for (const handle of shadowRoot?.querySelectorAll('[role=slider]') ?? [])
      handle.ariaValueText = this.textAt()(Number(handle.ariaValueNow));
  }
}

/**
 * Whether a text overlaps the next one or exceeds the row. Two texts with the same number of lines also need a gap:
 * otherwise, they would look like one text.
 */
function hasOverlappingTexts(row: Element) {
  const [rowBox, ...texts] = [row, ...row.children].map(element => element.getBoundingClientRect());
  const isTight = (text: DOMRect, next?: DOMRect) =>
    !!next && next.left - text.right < (next.height === text.height ? MIN_TEXT_GAP : -1);
  return (
    rowBox.width > 0 &&
    texts.some(
      (text, index) => text.left < rowBox.left - 1 || text.right > rowBox.right + 1 || isTight(text, texts[index + 1]),
    )
  );
}
