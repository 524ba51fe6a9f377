import { inject, Pipe, PipeTransform } from '@angular/core';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { TranslateService } from '@ngx-translate/core';

import type { Policy } from './policy';
import { PolicyDisplayText } from './policy-display-text';

/**
 * Base class of the pipes that display a text about a policy. The pipes are impure, because the language can change.
 */
abstract class PolicyPipe {
  protected abstract readonly name: string;
  protected abstract readonly getText: (policy: Policy, translateService: TranslateService) => string;
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);

  transform(policy?: Policy | null) {
    try {
      return policy ? this.getText(policy, this.translateService) : '';
    } catch (error) {
      this.logger.error(`${this.name} pipe must be used only with PolicyType: ${describeError(error)}`);
      return '';
    }
  }
}

@Pipe({ name: 'policyName', pure: false })
export class PolicyNamePipe extends PolicyPipe implements PipeTransform {
  protected readonly name = 'policyName';
  protected readonly getText = PolicyDisplayText.getName;
}

@Pipe({ name: 'policyScheduleStateDescription', pure: false })
export class PolicyScheduleStateDescriptionPipe extends PolicyPipe implements PipeTransform {
  protected readonly name = 'policyScheduleStateDescription';
  protected readonly getText = PolicyDisplayText.getScheduleStateDescription;
}
