/** Frames to wait after a page transition has started: in the first frame, the new page is still off-screen. */
const SLIDE_FRAMES = 2;

/**
 * Runs a task after the next frame is drawn, for example to measure an element. Measuring it earlier would force a
 * layout of the whole page, which delays the response to a tap.
 */
export const afterFrame = (task: () => void) => requestAnimationFrame(() => setTimeout(task));

/**
 * Runs a task when the page that contains the node is visible. Running the task earlier would delay the page. Ionic
 * hides a new page with a CSS class until the page slides in.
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
  const [rowBox, tabBox] = [row, tab].map(element => element.getBoundingClientRect());
  row.scrollBy({ left: tabBox.left + tabBox.width / 2 - rowBox.left - rowBox.width / 2, behavior: 'smooth' });
}
