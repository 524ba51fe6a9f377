import { Component, input } from '@angular/core';
import { TopologyNode } from '@common/topology/site-graph-topology';
import { SiteTopologyNodeDetailComponent } from '@common/topology/site-topology-node-detail.component';
import { PopoverContent, PopupsComponent } from '@mobile/blocks/popups.component';

/** Details and actions of the selected node. */
@Component({
  selector: 'app-topology-node-detail',
  imports: [PopupsComponent, SiteTopologyNodeDetailComponent],
  template: `<app-popups [popoverContent]="popoverContent()"
    ><lib-site-topology-node-detail [node]="node()" [explodeStack]="explodeStack()"
  /></app-popups>`,
})
export class TopologyNodeDetailComponent {
  readonly node = input.required<TopologyNode>();
  readonly explodeStack = input(false);
  readonly popoverContent = input.required<PopoverContent>();
}
