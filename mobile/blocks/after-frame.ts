/** Of a slide, until some of the page can be read. */
const FRAMES = 2;

/**
 * Does something once the next frame is drawn. Whoever measures the page before that has all of it laid out for nothing but the
 * answer, and the person who has tapped waits for it.
 */
export const afterFrame = (task: () => void) => requestAnimationFrame(() => setTimeout(task));

/**
 * Does something once the page in which a node lies is in sight: whatever is drawn before that delays it. The control kit keeps a
 * new page invisible until it slides in, and in its first frame it still stands beyond the edge.
 */
export function oncePageShows(node: Node, task: () => void) {
  const isHidden = () => node.isConnected && !!node.parentElement?.closest('.ion-page-invisible');
  const wait = (frames: number) =>
    requestAnimationFrame(() => (frames ? wait(isHidden() ? FRAMES : frames - 1) : task()));
  wait(FRAMES);
}

/** Brings what a tap has unfolded into sight, from its head on. */
export const showUnfolded = (element: Element) =>
  afterFrame(() => element.scrollIntoView({ behavior: 'smooth', block: 'nearest' }));

/** Moves a row of tabs that doesn't fit until one of them is in the middle. */
export function centreInRow(row: Element, tab?: Element | null) {
  if (!tab) return;
  const [around, own] = [row, tab].map(element => element.getBoundingClientRect());
  row.scrollBy({ left: own.left + own.width / 2 - around.left - around.width / 2, behavior: 'smooth' });
}
