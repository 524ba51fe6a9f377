import { afterRenderEffect, Component, computed, ElementRef, input, OnChanges, output, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonRange } from '@ionic/angular/ion-range';
import type { RangeCustomEvent } from '@ionic/core/components';
import { NEVER, Observable, scan, switchMap } from 'rxjs';

import { ReadonlyControlDirective } from './readonly-control.directive';

/** A slider over the values of a list. With two handles its value is a list of two, the lower one first. */
@Component({
  selector: 'app-input-slider-select',
  imports: [IonRange, ReadonlyControlDirective],
  templateUrl: './input-slider-select.component.html',
  styleUrl: './input-slider-select.component.scss',
})
export class InputSliderSelectComponent<T = unknown> extends ValueAccessorBase<T | T[]> implements OnChanges {
  readonly name = input<string>();
  readonly formControlName = input<string | number | null>();
  /** A text, not a key. */
  readonly label = input<string>();
  readonly options = input<T[]>([]);
  readonly translateFunc = input<(value: T) => string>();
  readonly range = input<boolean>();
  /** In px; as wide as there is room without it. */
  readonly width = input<number>();
  readonly readonly = input(false);
  readonly showTicks = input(true);
  readonly showTicksValues = input(true);
  /** Reads the texts anew and lays them out. */
  readonly manualRefresh = input<Observable<unknown>>();

  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly change = output<T | T[]>();

  private readonly slider = viewChild.required<unknown, ElementRef<HTMLIonRangeElement>>(IonRange, { read: ElementRef });
  private readonly refreshes = toSignal(toObservable(this.manualRefresh).pipe(switchMap(refreshes => refreshes ?? NEVER), scan(count => count + 1, 0)));
  private readonly lower = signal<T | undefined>(undefined);
  private readonly upper = signal<T | undefined>(undefined);

  private readonly handles = computed(() => (this.range() ? [this.lower(), this.upper()] : [this.lower()]));
  private readonly places = computed(() => this.handles().map(value => Math.max(this.options().indexOf(value as T), 0)));
  private readonly position = computed(() => (this.range() ? { lower: this.places()[0], upper: this.places()[1] } : this.places()[0]));
  protected readonly isFixed = computed(() => this.readonly() || this.isControlDisabled() || this.options().length < 2);

  /** A new function whenever a text may have changed, so that the control kit asks for them again. */
  protected readonly textAt = computed(() => {
    this.refreshes();
    const [options, handles, places, translate] = [this.options(), this.handles(), this.places(), this.translateFunc()];
    return (place: number) => {
      const handle = places.indexOf(place);
      const value = handle < 0 ? options[place] : (handles[handle] as T);
      return translate?.(value) ?? String(value ?? '');
    };
  });

  protected readonly tickTexts = computed(() => {
    const last = this.options().length - 1;
    const texts = this.options()
      .map((_, place) => ({ place, text: this.textAt()(place), isChosen: this.places().includes(place) }))
      .filter(({ text }) => text);
    return texts.map((tick, index) => {
      // up to half way to the neighbours, so that no text runs into another
      const steps = Math.min(tick.place - (texts[index - 1]?.place ?? -last), (texts[index + 1]?.place ?? 2 * last) - tick.place);
      return { ...tick, way: tick.place / last, room: steps / last };
    });
  });

  constructor() {
    super();
    afterRenderEffect(() => {
      const slider = this.slider().nativeElement;
      this.position();
      this.textAt();
      // while it starts, the control kit takes no notice of a new value
      requestAnimationFrame(() => {
        slider.value = this.position();
        requestAnimationFrame(() => this.tellTexts(slider));
      });
    });
  }

  ngOnChanges() {
    this.setName(this.name() ?? String(this.formControlName() ?? ''));
    const [first] = this.options();
    const isOffered = (value?: T) => this.options().includes(value as T);
    if (!isOffered(this.lower())) this.lower.set(first);
    if (this.range() && !isOffered(this.upper())) this.upper.set(this.lower());
  }

  override writeValue(value?: T | T[] | null) {
    super.writeValue(value ?? undefined);
    if (value === undefined || value === null) return;
    const [lower, upper] = this.range() ? (value as T[]) : [value as T];
    this.lower.set(lower);
    this.upper.set(upper);
  }

  protected follow({ detail }: RangeCustomEvent) {
    const places = typeof detail.value === 'number' ? [detail.value] : [detail.value.lower, detail.value.upper];
    if (places.every((place, index) => place === this.places()[index])) return;
    const [lower, upper] = places.map(place => this.options()[place]);
    this.lower.set(lower);
    this.upper.set(upper);
  }

  protected settle() {
    const value = this.range() ? (this.handles() as T[]) : (this.lower() as T);
    this.value = Array.isArray(value) ? [...value] : value;
    this.change.emit(this.value as T | T[]);
  }

  /** The control kit tells a screen reader places only. */
  private tellTexts({ shadowRoot }: HTMLIonRangeElement) {
    for (const handle of shadowRoot?.querySelectorAll('[role=slider]') ?? []) handle.ariaValueText = this.textAt()(Number(handle.ariaValueNow));
  }
}
