import { Injectable } from '@angular/core';

import type { ApplicationContainer } from './application-container';

/**
 * Passes the last response from one page about application usage to the next, so that the next page opens with data.
 */
@Injectable()
export class ApplicationContainerService {
  /** Used instead of the name of a network to select all networks. */
  static readonly ALL_NETWORKS_FILTER = 'allNetworks';

  private applicationContainer?: ApplicationContainer;

  getApplicationContainer() {
    return this.applicationContainer;
  }

  setApplicationContainer(container: ApplicationContainer | undefined) {
    this.applicationContainer = container;
  }
}
