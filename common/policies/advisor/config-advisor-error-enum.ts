import { EnumBase } from '@common/core/enum-base';
import { ApiConfigAdvisorError } from '@common/wire/policies';

/** The reasons why a response of the configuration advisor can't be used. */
export class ConfigAdvisorErrorEnum extends EnumBase {
  static readonly members: ConfigAdvisorErrorEnum[] = [];
  static override readonly hasMembersWithoutApiId = true;
  static readonly INVALID_PROMPT = this.addMember({
    apiId: ApiConfigAdvisorError.InvalidPrompt,
    str: 'config-advisor-error-enum.INVALID_PROMPT.str',
  });
  /** A suggested policy is incomplete. */
  static readonly INVALID_CONFIGURATION = this.addMember({
    id: 'invalidConfiguration',
    str: 'config-advisor-error-enum.INVALID_CONFIGURATION.str',
  });
  /** A suggested policy can't be read. */
  static readonly INVALID_SUGGESTION = this.addMember({
    id: 'invalidSuggestion',
    str: 'config-advisor-error-enum.INVALID_SUGGESTION.str',
  });
  static readonly NO_RESPONSE = this.addMember({ id: 'noResponse', str: 'config-advisor-error-enum.NO_RESPONSE.str' });
}
