import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { GestureOptions, SocialGesturesDirective } from './social-gestures.directive';

@Component({
  imports: [SocialGesturesDirective],
  template: `
    <h1
      appSocialGestures
      [gestureOpts]="gestures"
      (tap)="seen.push('tap')"
      (doubleTap)="seen.push('doubleTap')"
      (press)="seen.push('press ' + $event)"
      (swipe)="seen.push($event.swipeType + ' ' + $event.dirX)"
    >
      Title
    </h1>
  `,
})
class TitlePage {
  readonly gestures: GestureOptions[] = [{ name: 'tap' }, { name: 'doubleTap' }, { name: 'press' }, { name: 'swipe' }];
  readonly seen: string[] = [];
}

describe('SocialGesturesDirective', () => {
  let title: HTMLElement;
  let seen: string[];

  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'requestAnimationFrame'] });
    const fixture = TestBed.createComponent(TitlePage);
    document.body.append(fixture.nativeElement);
    fixture.detectChanges();
    title = fixture.nativeElement.querySelector('h1');
    seen = fixture.componentInstance.seen;
  });

  afterEach(() => vi.useRealTimers());

  function press(milliseconds: number) {
    title.dispatchEvent(new Event('pointerdown'));
    vi.advanceTimersByTime(milliseconds);
    title.dispatchEvent(new Event('pointerup'));
    title.click();
  }

  function drag(...places: number[]) {
    const at = (type: string, clientX: number) =>
      new MouseEvent(type, { clientX, clientY: 0, bubbles: true, button: 0 });
    title.dispatchEvent(at('mousedown', places[0]));
    for (const place of places) {
      document.dispatchEvent(at('mousemove', place));
      vi.advanceTimersByTime(20);
    }
    document.dispatchEvent(at('mouseup', places.at(-1)!));
  }

  it.each([
    { gesture: 'a tap', run: () => press(50), told: ['tap'] },
    { gesture: 'two quick taps', run: () => [press(10), press(10)], told: ['doubleTap'] },
    { gesture: 'a long press', run: () => press(300), told: ['press start', 'press end'] },
    { gesture: 'a swipe to the right', run: () => drag(0, 12, 40), told: ['moving right', 'moveend right'] },
    { gesture: 'a swipe to the left', run: () => drag(100, 80, 60), told: ['moving left', 'moveend left'] },
    { gesture: 'a trembling tap', run: () => [drag(0, 11, 14), press(10)], told: ['tap'] },
  ])('reports $gesture', ({ run, told }) => {
    run();
    vi.advanceTimersByTime(500);
    expect([...new Set(seen)]).toEqual(told);
  });
});
