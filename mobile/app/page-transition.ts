import { type AnimationBuilder, createAnimation } from '@ionic/core/components';

interface TransitionOptions {
  direction?: 'forward' | 'back';
  enteringEl: HTMLElement;
  leavingEl?: HTMLElement;
}

const SLIDE_MS = 300;
const DEPTH = { boxShadow: '0 0 40px rgb(15 27 29 / 35%)' };

/** New pages slide in from the right over the one below; going back uncovers it again. */
export const pageTransitionAnimation: AnimationBuilder = (_outlet: HTMLElement, { direction, enteringEl, leavingEl }: TransitionOptions) => {
  const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : SLIDE_MS;
  const entering = createAnimation().addElement(enteringEl).duration(duration).beforeRemoveClass('ion-page-invisible');
  if (direction === 'forward') return entering.beforeStyles(DEPTH).afterClearStyles(['boxShadow']).easing('ease-out').fromTo('transform', 'translateX(100%)', 'translateX(0)').fromTo('opacity', 1, 1);

  entering.fromTo('transform', 'translateX(-40%)', 'translateX(0)').fromTo('opacity', 0.5, 1);
  const both = createAnimation().duration(duration).addAnimation(entering);
  return leavingEl ? both.addAnimation(createAnimation().addElement(leavingEl).duration(duration).beforeStyles(DEPTH).afterClearStyles(['boxShadow']).fromTo('transform', 'translateX(0)', 'translateX(100%)')) : both;
};
