import { type Animation, type AnimationBuilder, createAnimation } from '@ionic/core/components';

interface TransitionOptions {
  direction?: 'forward' | 'back';
  enteringEl: HTMLElement;
  leavingEl?: HTMLElement;
}

const SLIDE_MS = 300;
const MOST_CATCH_UP_MS = SLIDE_MS / 4;
const DEPTH = { boxShadow: '0 0 40px rgb(15 27 29 / 35%)' };

/** New pages slide in from the right over the one below; going back uncovers it again. */
export const pageTransitionAnimation: AnimationBuilder = (
  _outlet: HTMLElement,
  { direction, enteringEl, leavingEl }: TransitionOptions,
) => {
  const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : SLIDE_MS;
  const entering = createAnimation().addElement(enteringEl).duration(duration).beforeRemoveClass('ion-page-invisible');
  const movements = [entering];
  // they are played as soon as this returns
  queueMicrotask(() => movements.forEach(catchUp));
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
 * A browser counts from when the first frame stands, in which the new page would still lie outside the screen: the slower the
 * phone, the later the page comes. What the phone is late with this frame is taken from the beginning of the movement, so that the
 * page is in sight at once, and the rest of it is seen. Pages that a finger moves are paused by now, and stay where they are.
 */
function catchUp(movement: Animation): void {
  const late = performance.now() - Number(document.timeline.currentTime);
  for (const animation of movement.getWebAnimations())
    if (animation.playState === 'running') animation.currentTime = Math.min(late, MOST_CATCH_UP_MS);
}
