import { Injectable } from '@angular/core';

import type { ApplicationContainer } from './application-container';

/** What the application screens of a site have read last, so that the next one opens with it. */
@Injectable()
export class ApplicationContainerService {
  /** Stands for every network where one is chosen by its name. */
  static readonly ALL_NETWORKS_FILTER = 'allNetworks';

  private applicationContainer?: ApplicationContainer;

  getApplicationContainer() {
    return this.applicationContainer;
  }

  setApplicationContainer(container: ApplicationContainer | undefined) {
    this.applicationContainer = container;
  }
}
