import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { describeError } from '@common/core/describe-error';
import { Subject } from 'rxjs';

import { ApplicationVisibilityAndControlLevelEnum } from './application-visibility-and-control-level-enum';

export interface ApplicationsConfiguration {
  isApplicationCategorizationEnabled?: boolean;
}

export class ApplicationsConfigurationResponse {
  constructor(private readonly configuration?: ApplicationsConfiguration) {}

  getConfiguration(): ApplicationsConfiguration {
    return { isApplicationCategorizationEnabled: this.configuration?.isApplicationCategorizationEnabled };
  }
}

/** Whether the service tells the site's applications apart. */
@Injectable({ providedIn: 'root' })
export class ApplicationsConfigDatasource extends RestDatasource<ApplicationsConfigurationResponse> {
  protected readonly resourcePath = 'applicationCategoryUsageConfiguration';
  protected readonly objectType = ApplicationsConfigurationResponse;
  private readonly preUpdate = new Subject<ApplicationVisibilityAndControlLevelEnum>();

  /** The levels that are about to be sent: what is shown follows at once. */
  readonly onPreUpdate = this.preUpdate.asObservable();

  /** After a failure, which is reported here, whoever follows the configuration reads it anew. */
  updateApplicationVisibilityAndControl(level: ApplicationVisibilityAndControlLevelEnum) {
    this.preUpdate.next(level);
    const configuration = { kind: this.resourcePath, isApplicationCategorizationEnabled: level.isApplicationCategorizationEnabled() };
    this.update({ prepareData: () => configuration }, { skipEntityIdInPath: true }).subscribe({
      error: (error: unknown) => {
        this.logger.error(`UPDATE Error: ${describeError(error)}`);
        this.forceRefresh();
      },
    });
  }
}
