import { CdkFixedSizeVirtualScroll, CdkVirtualForOf, CdkVirtualScrollViewport } from '@angular/cdk/scrolling';
import { afterNextRender, Component, DestroyRef, effect, inject, input, viewChild } from '@angular/core';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { SlidingRowComponent } from '@mobile/blocks/sliding-row.component';
import { ClientActionEnum, ClientListService } from '@mobile/site/client-list.service';
import { TranslatePipe } from '@ngx-translate/core';

import { ClientListRowItemComponent } from './client-list-row-item.component';

export interface ClientRowAction {
  action: ClientActionEnum;
  icon: string;
  /** A key. */
  label: string;
  /** Shuts somebody out. */
  isDanger?: boolean;
}

const ROW_HEIGHT_IN_REM = 4.125;

/** Thousands of clients, of which only those in sight are drawn. Each slides open to what can be done with it. */
@Component({
  selector: 'app-client-rows',
  imports: [CdkFixedSizeVirtualScroll, CdkVirtualForOf, CdkVirtualScrollViewport, ClientListRowItemComponent, SlidingRowComponent, TranslatePipe],
  template: `
    <cdk-virtual-scroll-viewport class="ion-content-scroll-host" role="list" [itemSize]="rowHeight" [minBufferPx]="900" [maxBufferPx]="1350">
      <app-sliding-row *cdkVirtualFor="let client of clients(); trackBy: idOf" role="listitem" [subject]="client.id">
        <app-client-list-row-item [client]="client" [(clientNavigationInProgress)]="isClientNavigationInProgress" />
        @if (!client.isBlocked && !client.isPowerCycling) {
          @let actions = actionsOf()(client);
          @if (actions.length) {
            <div row-actions>
              @for (one of actions; track one.action) {
                <button type="button" [class.danger]="one.isDanger" [attr.aria-label]="one.label | translate" (click)="perform(one, client)"><i aria-hidden="true" [class]="one.icon"></i></button>
              }
            </div>
          }
        }
      </app-sliding-row>
    </cdk-virtual-scroll-viewport>
  `,
  styles: `
    :host,
    cdk-virtual-scroll-viewport {
      display: block;
      height: 100%;
    }
    // no wider than the page, or the rows would have nothing to slide in
    :host ::ng-deep .cdk-virtual-scroll-content-wrapper {
      width: 100%;
    }
  `,
})
export class ClientRowsComponent {
  private readonly clientListService = inject(ClientListService);
  private readonly viewport = viewChild.required(CdkVirtualScrollViewport);

  readonly clients = input.required<ClientListEntry[]>();
  readonly actionsOf = input.required<(client: ClientListEntry) => ClientRowAction[]>();

  protected readonly rowHeight = ROW_HEIGHT_IN_REM * parseFloat(getComputedStyle(document.documentElement).fontSize);
  protected isClientNavigationInProgress = false;
  /** The uppermost client in sight, and how far it has moved out. */
  private anchor?: { id: string; hidden: number };

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { nativeElement } = this.viewport().elementRef;
      nativeElement.addEventListener('scroll', () => this.setAnchor(), { passive: true });
      // a page that comes back into view has its height again
      const observer = new ResizeObserver(() => {
        if (!nativeElement.clientHeight) return;
        this.viewport().checkViewportSize();
        this.keepPlace();
      });
      observer.observe(nativeElement);
      destroyRef.onDestroy(() => observer.disconnect());
    });
    effect(() => {
      this.clients();
      // once the list has its new length, before it is painted
      void Promise.resolve().then(() => this.keepPlace());
    });
  }

  protected readonly idOf = (_: number, { id }: ClientListEntry) => id;

  protected perform({ action }: ClientRowAction, client: ClientListEntry) {
    SlidingRowComponent.close();
    // a failure has been told, and the list is read anew
    this.clientListService.performAction(action, client).subscribe({ error: () => undefined });
  }

  private setAnchor() {
    const { scrollTop, clientHeight } = this.viewport().elementRef.nativeElement;
    if (!clientHeight) return;
    const client = this.clients()[Math.floor(scrollTop / this.rowHeight)];
    // at its head a list shows the worst, whoever that is by now
    this.anchor = scrollTop > 0 && client ? { id: client.id, hidden: scrollTop % this.rowHeight } : undefined;
  }

  /** Clients come and go above: whoever reads further down stays with the same ones. */
  private keepPlace() {
    const { anchor } = this;
    const { nativeElement } = this.viewport().elementRef;
    if (!anchor || !nativeElement.clientHeight) return;
    const index = this.clients().findIndex(({ id }) => id === anchor.id);
    const place = index * this.rowHeight + anchor.hidden;
    if (index >= 0 && Math.abs(nativeElement.scrollTop - place) >= 1) this.viewport().scrollToOffset(place);
  }
}
