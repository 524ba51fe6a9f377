import { type Animation, type AnimationBuilder, createAnimation } from '@ionic/core/components';

interface TransitionOptions {
  direction?: 'forward' | 'back';
  enteringEl: HTMLElement;
  leavingEl?: HTMLElement;
}

const SLIDE_MS = 300;
const MAX_SKIPPED_MS = SLIDE_MS / 4;
const DEPTH = { boxShadow: '0 0 40px rgb(15 27 29 / 35%)' };

/** New pages slide in from the right over the previous one. Going back slides them out again. */
export const pageTransitionAnimation: AnimationBuilder = (
  _outlet: HTMLElement,
  { direction, enteringEl, leavingEl }: TransitionOptions,
) => {
  const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : SLIDE_MS;
  const entering = createAnimation().addElement(enteringEl).duration(duration).beforeRemoveClass('ion-page-invisible');
  const movements = [entering];
  // wait until Ionic has started the animations, which it does right after this function returns
  queueMicrotask(() => movements.forEach(skipDelay));
  if (direction === 'forward')
    return entering
      .beforeStyles(DEPTH)
      .afterClearStyles(['boxShadow'])
      .easing('ease-out')
      .fromTo('transform', 'translateX(100%)', 'translateX(0)')
      .fromTo('opacity', 1, 1);

  entering.fromTo('transform', 'translateX(-40%)', 'translateX(0)').fromTo('opacity', 0.5, 1);
  if (leavingEl)
    movements.push(
      createAnimation()
        .addElement(leavingEl)
        .duration(duration)
        .beforeStyles(DEPTH)
        .afterClearStyles(['boxShadow'])
        .fromTo('transform', 'translateX(0)', 'translateX(100%)'),
    );
  return createAnimation().duration(duration).addAnimation(movements);
};

/**
 * Skips the first part of an animation that has started late, as on slow phones, so that it still ends in time. Paused
 * animations stay unchanged, because the user controls them with a swipe.
 */
function skipDelay(movement: Animation): void {
  const delayMs = performance.now() - Number(document.timeline.currentTime);
  for (const animation of movement.getWebAnimations())
    if (animation.playState === 'running') animation.currentTime = Math.min(delayMs, MAX_SKIPPED_MS);
}
