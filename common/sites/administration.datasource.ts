import { Injectable } from '@angular/core';
import { RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { map } from 'rxjs';

import { SiteAdministration, SiteAdministrationContainer, SiteAdministrationReply } from './site-administration';

@Injectable({ providedIn: 'root' })
export class AdministrationDatasource extends RestDatasource<SiteAdministrationContainer> {
  protected readonly resourcePath = 'administration';
  protected readonly objectType = SiteAdministrationContainer;

  updateTyped(administration: SiteAdministration, options?: UpdateOptions) {
    return this.update<SiteAdministrationReply>(administration, options).pipe(map(reply => new SiteAdministration(reply)));
  }
}
