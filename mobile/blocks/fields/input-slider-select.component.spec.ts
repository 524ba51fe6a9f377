/*
 * Checks how the slider turns handle positions into option values, and when the form and the
 * output receive them. The tests send Ionic's events straight to the range element, so no real
 * dragging is needed. The helper `show` creates the slider and returns functions that act on it,
 * together with the lists that record its results.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';

import { InputSliderSelectComponent } from './input-slider-select.component';

describe('InputSliderSelectComponent', () => {
  function show(inputs: Record<string, unknown>, written?: unknown) {
    TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
    const fixture = TestBed.createComponent(InputSliderSelectComponent);
    const slider = fixture.componentInstance;
    const set = (changes: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
      fixture.detectChanges();
    };
    // The inputs come before the written value: `ngOnChanges` replaces a value that isn't among
    // the options, so a 7 written earlier would be lost.
    set(inputs);
    if (written !== undefined) slider.writeValue(written);
    const saved: unknown[] = [];
    const changes: unknown[] = [];
    slider.registerOnChange(value => saved.push(value));
    slider.change.subscribe(value => changes.push(value));
    const range: HTMLIonRangeElement = fixture.nativeElement.querySelector('ion-range');
    // Takes indexes in `options`, not values: `drag(2)` selects 10 in [1, 5, 10].
    const drag = (value: unknown) => range.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    const release = () => range.dispatchEvent(new CustomEvent('ionKnobMoveEnd', { detail: {} }));
    const texts = () => (
      fixture.detectChanges(),
      [...fixture.nativeElement.querySelectorAll('.chosen')].map(({ textContent }) => textContent)
    );
    return { changes, drag, release, saved, set, texts };
  }

  // Index 1 is already selected, so the first drag changes nothing. The second one shows 10 while
  // the form still has 5. Of the two releases, the form only records the first, but the output
  // emits twice.
  it('updates the form when the user releases the handle, and only if the value has changed', () => {
    const { changes, drag, release, saved, texts } = show(
      { options: [1, 5, 10], translateFunc: (mbps: number) => `${mbps} Mbps` },
      5,
    );
    drag(1);
    drag(2);
    expect([texts(), saved]).toEqual([['10 Mbps'], []]);
    release();
    release();
    expect([saved, changes]).toEqual([[10], [10, 10]]);
  });

  it('returns a new pair each time the user releases a handle', () => {
    const { drag, release, saved } = show({ options: [1, 5, 10], range: true }, [1, 10]);
    drag({ lower: 1, upper: 2 });
    release();
    release();
    expect(saved).toEqual([
      [5, 10],
      [5, 10],
    ]);
    // `toEqual` only compares the contents, so this line checks that the pairs are separate
    // arrays.
    expect(saved[0]).not.toBe(saved[1]);
  });

  // The unknown 7 takes index 0, where its own text replaces that of option 1. New options without
  // 7 select the first one, 5.
  it("shows a value that isn't among the options until the options change", () => {
    const { set, texts } = show({ options: [1, 5, 10] }, 7);
    expect(texts()).toEqual(['7']);
    set({ options: [5, 10] });
    expect(texts()).toEqual(['5']);
  });

  // 10 is gone, so both handles end at 5, which leaves a single chosen text.
  it('moves the upper handle to the lower one if its option is removed', () => {
    const { set, texts } = show({ options: [1, 5, 10], range: true }, [5, 10]);
    set({ options: [1, 5] });
    expect(texts()).toEqual(['5']);
  });
});
