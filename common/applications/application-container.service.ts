import { Injectable } from '@angular/core';

import type { ApplicationContainer } from './application-container';

/** Keeps the last response for the application pages of a site, so that the next page opens with data. */
@Injectable()
export class ApplicationContainerService {
  /** Selects all networks, in places that otherwise expect the name of a network. */
  static readonly ALL_NETWORKS_FILTER = 'allNetworks';

  private applicationContainer?: ApplicationContainer;

  getApplicationContainer() {
    return this.applicationContainer;
  }

  setApplicationContainer(container: ApplicationContainer | undefined) {
    this.applicationContainer = container;
  }
}
