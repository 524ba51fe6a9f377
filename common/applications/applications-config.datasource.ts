import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { describeError } from '@common/core/describe-error';
import { finalize, Subject } from 'rxjs';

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

  /** A level is on its way: what is read meanwhile is the one before. */
  isUpdating = false;

  /** A failure is reported here. Whoever follows the configuration reads it anew after every answer. */
  updateApplicationVisibilityAndControl(level: ApplicationVisibilityAndControlLevelEnum) {
    this.preUpdate.next(level);
    this.isUpdating = true;
    const configuration = {
      kind: this.resourcePath,
      isApplicationCategorizationEnabled: level.isApplicationCategorizationEnabled(),
    };
    this.update({ prepareData: () => configuration }, { skipEntityIdInPath: true })
      .pipe(
        finalize(() => {
          this.isUpdating = false;
          this.forceRefresh();
        }),
      )
      .subscribe({ error: (error: unknown) => this.logger.error(`UPDATE Error: ${describeError(error)}`) });
  }
}
