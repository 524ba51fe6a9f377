import { computed, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { Logger } from '@common/core/logger';
import { createGesture } from '@ionic/core/components';

type GestureDetail = Parameters<NonNullable<Parameters<typeof createGesture>[0]['onMove']>>[0];
type SwipeDirection = 'left' | 'right' | 'up' | 'down';

export interface GestureOptions {
  name: 'tap' | 'doubleTap' | 'press' | 'swipe';
  /** Directions of a swipe that are reported; by default left and right. */
  direction?: SwipeDirection[];
  /** When to report a swipe: at each move (the default), once at its start, or when it ends. */
  reportInterval?: 'live' | 'start' | 'end';
}

export interface SwipeReport extends GestureDetail {
  dirX?: 'left' | 'right';
  dirY?: 'up' | 'down';
  swipeType: 'moving' | 'moveend';
}

const TAP_MS = 250;
const PRESS_MS = 251;
const PRESS_END_DELAY_MS = 50;
const SWIPE_START_MS = 249;
const SWIPE_PX = 15;

/** Distinguishes taps, double taps, presses and swipes on an element. */
@Directive({
  selector: '[appSocialGestures]',
  host: {
    '(pointerdown)': 'onPointerDown()',
    '(pointerup)': 'onPointerUp()',
    '(pointercancel)': 'onPointerUp()',
    '(click)': 'onClick($event)',
  },
})
export class SocialGesturesDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly logger = inject(Logger);

  readonly gestureOpts = input<GestureOptions[]>([]);

  readonly tap = output();
  readonly doubleTap = output();
  readonly press = output<'start' | 'end'>();
  readonly swipe = output<SwipeReport>();

  private readonly gestures = computed(() => new Map(this.gestureOpts().map(options => [options.name, options])));
  private isPressing = false;
  private isMoving = false;
  private hasReported = false;
  private taps = 0;
  private lastTap = -Infinity;
  private tapTimer?: ReturnType<typeof setTimeout>;
  private pressTimer?: ReturnType<typeof setTimeout>;
  private moveTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    effect(onCleanup => {
      if (!this.gestures().has('swipe')) return;
      if (this.gestures().has('press')) this.logger.debug('Press and Swipe should not be enabled on the same element.');
      const recogniser = createGesture({
        el: this.element,
        gestureName: 'socialGesture',
        onStart: () => this.startMove(),
        onMove: detail => this.onMove(detail, 'moving'),
        onEnd: detail => this.onMove(detail, 'moveend'),
      });
      recogniser.enable();
      onCleanup(() => recogniser.destroy());
    });
  }

  protected onPointerDown() {
    if (!this.gestures().has('press')) return;
    clearTimeout(this.pressTimer);
    this.pressTimer = setTimeout(() => {
      this.isPressing = true;
      this.press.emit('start');
    }, PRESS_MS);
  }

  protected onPointerUp() {
    clearTimeout(this.pressTimer);
    if (!this.isPressing) return;
    this.press.emit('end');
    this.taps = 0;
    // reset the flag after the click event that follows a press, so that `onClick` ignores this event
    setTimeout(() => (this.isPressing = false), PRESS_END_DELAY_MS);
  }

  protected onClick({ timeStamp }: Event) {
    const hasDoubleTap = this.gestures().has('doubleTap');
    if ((!this.gestures().has('tap') && !hasDoubleTap) || this.isPressing || this.isMoving) {
      this.taps = 0;
      return;
    }
    const sinceLastTap = Math.floor(timeStamp) - this.lastTap;
    this.lastTap = Math.floor(timeStamp);
    this.taps++;
    if (sinceLastTap >= TAP_MS) this.tapTimer = setTimeout(() => this.emitTaps(), TAP_MS);
    else if (hasDoubleTap) this.emitTaps();
  }

  private emitTaps() {
    if (this.taps === 1 && this.gestures().has('tap')) this.tap.emit();
    if (this.taps === 2 && this.gestures().has('doubleTap')) this.doubleTap.emit();
    this.taps = 0;
    this.lastTap = -Infinity;
    clearTimeout(this.tapTimer);
  }

  /** Starts a swipe. Cancels it if the finger doesn't move within `SWIPE_START_MS`. */
  private startMove() {
    this.isMoving = true;
    this.hasReported = false;
    this.moveTimer = setTimeout(() => (this.isMoving = false), SWIPE_START_MS);
  }

  private onMove(detail: GestureDetail, swipeType: SwipeReport['swipeType']) {
    clearTimeout(this.moveTimer);
    if (this.isMoving) this.report(detail, swipeType);
    if (swipeType === 'moveend') this.isMoving = false;
  }

  private report(detail: GestureDetail, swipeType: SwipeReport['swipeType']) {
    const { deltaX, deltaY } = detail;
    const { direction = ['left', 'right'], reportInterval = 'live' } = this.gestures().get('swipe')!;
    if (Math.abs(deltaX) < SWIPE_PX && Math.abs(deltaY) < SWIPE_PX) return;
    if ((reportInterval === 'start' && this.hasReported) || (reportInterval === 'end' && swipeType === 'moving'))
      return;
    this.hasReported = true;
    const dirX = Math.abs(deltaX) > SWIPE_PX ? (deltaX > 0 ? 'right' : 'left') : undefined;
    const dirY = Math.abs(deltaY) > SWIPE_PX ? (deltaY > 0 ? 'down' : 'up') : undefined;
    if (direction.some(one => one === dirX || one === dirY)) this.swipe.emit({ ...detail, dirX, dirY, swipeType });
  }
}
