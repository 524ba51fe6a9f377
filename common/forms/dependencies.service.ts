import { inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { Logger } from '@common/core/logger';
import { ReplacePipe } from '@common/core/replace.pipe';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { TranslateService } from '@ngx-translate/core';

import { FormUtils } from './form-utils';

/**
 * Services that the form models need. Form models are created with `new`, so they can't inject services. Provide this
 * class together with `FormEditionService`.
 */
@Injectable()
export class DependenciesService {
  readonly capabilities = inject(CapabilitiesService);
  readonly translateService = inject(TranslateService);
  readonly networkFormatterService = inject(NetworkFormatterService);
  readonly logger = inject(Logger);
  readonly replacePipe = new ReplacePipe();
  readonly formUtils = new FormUtils(this.translateService);
}
