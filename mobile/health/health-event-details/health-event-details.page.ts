import { Component, inject, OnDestroy } from '@angular/core';
import { SelectedSystemHealthEventService } from '@common/backend/selected-entities';
import { EventAttribute, SiteEvent } from '@common/health/site-event';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { NavigationService } from '@mobile/site/navigation.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** An event as it was when the page opened, with links to the entities that it concerns. */
@Component({
  selector: 'app-health-event-details',
  imports: [PAGE_PARTS, StaticFieldComponent],
  templateUrl: './health-event-details.page.html',
  styles: `
    section {
      padding: var(--qv-space-1) var(--qv-space-4);
    }
    h2 {
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
      font-weight: 400;
    }
    section > div {
      display: flex;
      align-items: center;
      gap: var(--qv-space-1);
      min-height: 2rem;
      overflow-wrap: anywhere;
    }
    /* enlarges the touch target without changing the line height */
    button {
      margin-block: calc(-1 * var(--qv-space-2));
      overflow-wrap: anywhere;
    }
  `,
})
export class HealthEventDetailsPage implements OnDestroy {
  private readonly selectedEventService = inject<SelectedSystemHealthEventService<SiteEvent>>(
    SelectedSystemHealthEventService,
  );
  protected readonly navigationService = inject(NavigationService);

  protected readonly headerOptions = { headerTitleKey: 'system-health.title-event-details', hasAlertsButton: true };
  protected readonly event = this.selectedEventService.getSelected();

  ngOnDestroy() {
    this.selectedEventService.clearIfSelected(this.event?.id);
  }

  protected canShowSource({ category, source }: SiteEvent) {
    return !!source.id && this.navigationService.hasEventEntityScreen(category, source.id);
  }

  protected navigateToEventSource({ category, source }: SiteEvent) {
    this.navigationService.navigateToEventEntity(category, source.id);
  }

  protected canShowAttribute(attribute: EventAttribute) {
    return !!attribute.getId() && this.navigationService.hasAttributeScreen(attribute);
  }
}
