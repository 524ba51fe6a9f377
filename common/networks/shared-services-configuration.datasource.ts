import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { map } from 'rxjs';

interface SharedServicesConfigurationReply {
  isSharedServicesEnabled?: boolean;
}

/** Whether networks can use services of devices on other networks. */
export class SharedServicesConfiguration {
  isSharedServicesEnabled: boolean;

  constructor(reply?: SharedServicesConfigurationReply | null) {
    this.isSharedServicesEnabled = reply?.isSharedServicesEnabled ?? false;
  }

  prepareData() {
    return { isSharedServicesEnabled: this.isSharedServicesEnabled };
  }
}

export class SharedServicesConfigurationRecord extends replyOf(
  'sharedServicesConfiguration',
  (body?: SharedServicesConfigurationReply | null) => new SharedServicesConfiguration(body),
) {}

@Injectable({ providedIn: 'root' })
export class SharedServicesConfigurationDatasource extends RestDatasource<SharedServicesConfigurationRecord> {
  protected readonly resourcePath = 'sharedServicesConfiguration';
  protected readonly objectType = SharedServicesConfigurationRecord;
  protected override readonly toModel = (reply: SharedServicesConfigurationReply) =>
    new SharedServicesConfiguration(reply);

  typedUpdate(configuration: SharedServicesConfiguration, options?: UpdateOptions) {
    return this.update<SharedServicesConfigurationReply>(configuration, options).pipe(map(this.toModel));
  }
}
