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

/** Whether the service identifies the applications that are used on the site. */
@Injectable({ providedIn: 'root' })
export class ApplicationsConfigDatasource extends RestDatasource<ApplicationsConfigurationResponse> {
  protected readonly resourcePath = 'applicationCategoryUsageConfiguration';
  protected readonly objectType = ApplicationsConfigurationResponse;
  private readonly preUpdate = new Subject<ApplicationVisibilityAndControlLevelEnum>();

  /** Emits a new level before it is sent, so that pages can show it at once. */
  readonly onPreUpdate = this.preUpdate.asObservable();

  /** While `true`, responses can still contain the previous level. */
  isUpdating = false;

  /**
   * Saves the level, then reads the configuration again, even if the request fails. The caller doesn't need to handle
   * errors.
   */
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
