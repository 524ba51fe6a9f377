import {
  afterRenderEffect,
  ChangeDetectorRef,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { deepEqual } from '@common/core/records';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { computeLayout, getShape, getSiteGraph, GraphPosition } from './site-graph';
import { SiteGraphTopology, TopologyNode } from './site-graph-topology';
import { SiteTopologyIconTypeEnum } from './site-topology-icon-type-enum';
import { TopologyOrientationEnum } from './topology-orientation-enum';

/** The space around the map, in px. */
const MARGIN = 36;
/** Minimum and maximum distance between neighbouring devices, in px. */
const MIN_STEP = 48;
const MAX_STEP = 140;
/** Replaces `MIN_STEP` if the map then fits into the visible area. */
const MIN_STEP_TO_FIT = 34;
const MAX_ZOOM = 4;
const ZOOM_STEP = 1.4;
const isInternet = (type?: SiteTopologyIconTypeEnum) => type === SiteTopologyIconTypeEnum.INTERNET;
const MAX_CLIENT_COUNT = 99;

/**
 * The map of a site: its devices and their links. Zooming changes the distances between the devices, not their size.
 */
@Component({
  selector: 'lib-site-topology',
  imports: [TranslatePipe],
  templateUrl: './site-topology.component.html',
  styleUrl: './site-topology.component.scss',
})
export class SiteTopologyComponent {
  private readonly translateService = inject(TranslateService);
  private readonly changeDetectorRef = inject(ChangeDetectorRef);

  readonly siteGraphTopology = input.required<SiteGraphTopology>();
  readonly orientation = input(TopologyOrientationEnum.TOP_BOTTOM);
  /** Whether to draw each member of a stack, instead of one icon for the whole stack. */
  readonly explodeStack = input(false);

  readonly nodeClick = output<TopologyNode>();

  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  /**
   * The size of the visible area. The map is drawn only when the size is known, because it would otherwise be drawn
   * twice.
   */
  protected readonly viewport = signal<{ width: number; height: number } | undefined>(undefined, { equal: deepEqual });
  private readonly zoom = signal(1);
  private pinch?: { distance: number; x: number; y: number };

  private readonly graph = computed(() => getSiteGraph(this.siteGraphTopology(), this.explodeStack()));
  /** Changes only when a node or link is added, removed or moved, so that a poll doesn't trigger a new layout. */
  private readonly shape = computed(() => getShape(this.graph(), this.orientation()), { equal: deepEqual });
  private readonly layout = computed(() => computeLayout(this.shape()));
  private readonly extent = computed(() => {
    const positions = [...this.layout().values()];
    return { x: Math.max(0, ...positions.map(({ x }) => x)), y: Math.max(0, ...positions.map(({ y }) => y)) };
  });
  /** The distance between neighbouring devices in px: as large as the visible area allows. */
  private readonly steps = computed(() => {
    const { width, height } = this.getViewport();
    const stepIn = (available: number, extent: number) => {
      const step = (available - 2 * MARGIN) / (extent || 1);
      return step < MIN_STEP_TO_FIT ? MIN_STEP : Math.min(step, MAX_STEP);
    };
    return { x: stepIn(width, this.extent().x), y: stepIn(height, this.extent().y) };
  });

  protected readonly size = computed(() => {
    const { x, y } = this.toPixels(this.extent());
    return { width: x + MARGIN, height: y + MARGIN };
  });

  protected readonly nodes = computed(() =>
    this.graph().nodes.map(node => ({ ...this.describe(node), node, ...this.toPixels(this.layout().get(node.id)!) })),
  );

  protected readonly links = computed(() => {
    const [nodesById, positions] = [new Map(this.graph().nodes.map(node => [node.id, node])), this.layout()];
    return this.graph().edges.map(({ id, sourceNodeId, targetNodeId, loopDetected }) => {
      const { device, deviceStack, wiredClient } = nodesById.get(targetNodeId)!;
      const isDown =
        (device ?? deviceStack)?.statusInfo.isOperationalStateDown ?? (wiredClient && !wiredClient.isOnline);
      const path = this.getPath(
        this.toPixels(positions.get(sourceNodeId)!),
        this.toPixels(positions.get(targetNodeId)!),
      );
      return { id, path, isDown: loopDetected || isDown, isMesh: !loopDetected && !!device?.isOverTheAirConnectivity };
    });
  });

  protected readonly frames = computed(() =>
    [...this.graph().clusters].map(([stackId, memberIds]) => {
      const positions = memberIds.map(id => this.toPixels(this.layout().get(id)!));
      const [xs, ys] = [positions.map(({ x }) => x), positions.map(({ y }) => y)];
      const [x, y] = [Math.min(...xs) - MARGIN + 4, Math.min(...ys) - MARGIN + 4];
      const stack = this.siteGraphTopology().getNodeById(stackId);
      return {
        stackId,
        stack,
        x,
        y,
        width: Math.max(...xs) + MARGIN - 4 - x,
        height: Math.max(...ys) + MARGIN - 4 - y,
        health: stack?.deviceStack?.statusInfo.health,
      };
    }),
  );

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterRenderEffect({
      earlyRead: onCleanup => {
        const element = this.scroller().nativeElement;
        // the size is 0 while another page covers the map: ignore this size to keep the user's zoom
        const measure = () =>
          element.clientWidth && this.viewport.set({ width: element.clientWidth, height: element.clientHeight });
        const observer = new ResizeObserver(measure);
        observer.observe(element);
        onCleanup(() => observer.disconnect());
        destroyRef.onDestroy(() => observer.disconnect());
      },
    });
    // scrolls to the root when the layout or the visible area changes, but not after each poll, which would move the
    // map
    afterRenderEffect(() => {
      if (!this.viewport()) return;
      this.layout();
      untracked(() => this.showRoot());
    });
  }

  protected zoomBy(factor: number, at?: { x: number; y: number }) {
    const element = this.scroller().nativeElement;
    const { x, y } = at ?? { x: element.clientWidth / 2, y: element.clientHeight / 2 };
    const previous = this.zoom();
    this.zoom.set(Math.min(Math.max(previous * factor, this.getMinZoom()), MAX_ZOOM));
    const change = this.zoom() / previous;
    const [left, top] = [element.scrollLeft + x - MARGIN, element.scrollTop + y - MARGIN];
    this.changeDetectorRef.detectChanges();
    element.scrollTo(left * change + MARGIN - x, top * change + MARGIN - y);
  }

  protected onWheel(event: WheelEvent) {
    if (!event.ctrlKey) return;
    event.preventDefault();
    this.zoomBy(Math.exp(-event.deltaY / 100), this.toViewport(event));
  }

  /** Scrolls when the user drags the map with a mouse. For touch gestures, the browser does this itself. */
  protected onDrag({ pointerType, buttons, movementX, movementY, target }: PointerEvent) {
    if (pointerType === 'mouse' && buttons && !(target as Element).closest('button'))
      this.scroller().nativeElement.scrollBy(-movementX, -movementY);
  }

  protected onPinch(event: TouchEvent) {
    if (event.touches.length !== 2) {
      this.pinch = undefined;
      return;
    }
    event.preventDefault();
    const [first, second] = event.touches;
    const middle = this.toViewport({
      clientX: (first.clientX + second.clientX) / 2,
      clientY: (first.clientY + second.clientY) / 2,
    });
    const distance = Math.hypot(first.clientX - second.clientX, first.clientY - second.clientY);
    if (this.pinch) {
      this.scroller().nativeElement.scrollBy(this.pinch.x - middle.x, this.pinch.y - middle.y);
      this.zoomBy(distance / this.pinch.distance, middle);
    }
    this.pinch = { distance, ...middle };
  }

  zoomIn() {
    this.zoomBy(ZOOM_STEP);
  }

  zoomOut() {
    this.zoomBy(1 / ZOOM_STEP);
  }

  private getViewport() {
    return this.viewport() ?? { width: 0, height: 0 };
  }

  /** Returns the zoom at which the whole map is visible. */
  private getMinZoom() {
    const [{ width, height }, extent, steps] = [this.getViewport(), this.extent(), this.steps()];
    return Math.min(
      1,
      (width - 2 * MARGIN) / (extent.x * steps.x || 1),
      (height - 2 * MARGIN) / (extent.y * steps.y || 1),
    );
  }

  private showRoot() {
    const [root] = this.graph().nodes;
    if (!root) return;
    this.zoom.set(1);
    this.changeDetectorRef.detectChanges();
    const [{ width, height }, { x, y }] = [this.getViewport(), this.toPixels(this.layout().get(root.id)!)];
    this.scroller().nativeElement.scrollTo(x - width / 2, y - height / 2);
  }

  private toPixels({ x, y }: GraphPosition): GraphPosition {
    return { x: MARGIN + x * this.steps().x * this.zoom(), y: MARGIN + y * this.steps().y * this.zoom() };
  }

  private toViewport({ clientX, clientY }: { clientX: number; clientY: number }) {
    const { left, top } = this.scroller().nativeElement.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  }

  private getPath(from: GraphPosition, to: GraphPosition) {
    const [x, y] = [(from.x + to.x) / 2, (from.y + to.y) / 2];
    const bend =
      this.orientation() === TopologyOrientationEnum.LEFT_RIGHT
        ? `${x} ${from.y} ${x} ${to.y}`
        : `${from.x} ${y} ${to.x} ${y}`;
    return `M${from.x} ${from.y}C${bend} ${to.x} ${to.y}`;
  }

  private describe({ device, deviceStack, wiredClient, iconType }: TopologyNode) {
    const entity = device ?? deviceStack;
    const health = entity?.statusInfo.health ?? wiredClient?.health.severity;
    const clients = entity?.getClientsCount();
    const name =
      entity?.name ??
      wiredClient?.name ??
      this.translate(iconType?.getStr() || 'site-topology-icon-type-enum.NETWORK_SEGMENT.str');
    const states = [health, entity?.statusInfo.operationalState].flatMap(state =>
      state?.getStr() ? this.translate(state.getStr()) : [],
    );
    return {
      icon: device?.getIcon() ?? iconType?.getIcon() ?? 'qv-device-unknown',
      health,
      clients: clients === undefined ? '' : clients > MAX_CLIENT_COUNT ? '++' : String(clients),
      label: [name, ...states].join(', '),
      hasDetails: !!(entity ?? wiredClient) && !(wiredClient && isInternet(iconType)),
    };
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}
