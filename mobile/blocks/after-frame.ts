/** Frames of the page transition before the content of the new page is visible. */
const SLIDE_FRAMES = 2;

/**
 * Runs a task after the next frame is drawn. Measuring earlier would force a layout of the whole page, which delays the
 * response to a tap.
 */
export const afterFrame = (task: () => void) => requestAnimationFrame(() => setTimeout(task));

/**
 * Runs a task when the page that contains the node is visible: earlier work would delay the page. Ionic hides a new
 * page until it slides in, and in the first frame it is still off-screen.
 */
export function whenPageVisible(node: Node, task: () => void) {
  const isHidden = () => node.isConnected && !!node.parentElement?.closest('.ion-page-invisible');
  const wait = (frames: number) =>
    requestAnimationFrame(() => (frames ? wait(isHidden() ? SLIDE_FRAMES : frames - 1) : task()));
  wait(SLIDE_FRAMES);
}

/** Scrolls an element that the user has just expanded into view. */
export const scrollToExpanded = (element: Element) =>
  afterFrame(() => element.scrollIntoView({ behavior: 'smooth', block: 'nearest' }));

/** Scrolls a row of tabs until the given tab is in the middle. */
export function scrollToCentre(row: Element, tab?: Element | null) {
  if (!tab) return;
  const [around, own] = [row, tab].map(element => element.getBoundingClientRect());
  row.scrollBy({ left: own.left + own.width / 2 - around.left - around.width / 2, behavior: 'smooth' });
}
