import { HttpErrorResponse } from '@angular/common/http';
import { TimeoutError } from 'rxjs';

import { HttpConstants } from './http-constants';
import { NotAppliedError } from './lost-response';

/** What the user was doing when the sign-on service reported an error. */
export enum AuthenticationFlowEnum {
  AUTHENTICATION,
  CHANGE_PASSWORD,
  CREATE_ACCOUNT,
  FORGOT_PASSWORD,
}

export enum SsoErrorEnum {
  HTTP_STATUS_NO_RESPONSE = 'httpStatusNoResponse',
  NOT_APPLIED = 'notApplied',
  RESULT_UNKNOWN = 'resultUnknown',
  AUTHENTICATION_FAILED = 'authenticationFailed',
  AUTHORIZATION_FAILED = 'authorizationFailed',
  ACCOUNT_LOCKED = 'accountLocked',
  ACCOUNT_DISABLED = 'accountDisabled',
  ACCOUNT_ALREADY_EXIST = 'accountAlreadyExist',
  INVALID_CREDENTIALS = 'invalidCredentials',
  INVALID_OTP = 'invalidOtp',
  INVALID_OTP_ACTIVATION = 'invalidOtpActivation',
  MFA_ALREADY_ENROLLED = 'mfaAlreadyEnrolled',
  CREATE_PASSWORD_INVALID = 'createPasswordInvalid',
  CHANGE_PASSWORD_INVALID_EMAIL_OR_PASSWORD = 'changePasswordInvalidEmailOrPassword',
  CHANGE_PASSWORD_IDENTICAL_PASSWORD = 'changePasswordIdenticalPassword',
  CHANGE_PASSWORD_COMPLEXITY_NOT_MEET = 'changePasswordComplexityNotMeet',
  INTERNAL_SERVER_ERROR = 'internalServerError',
  IGNORED_REASON = 'ignoredReason',
}

/** The response was lost, and it can't be checked whether the request succeeded. */
export class UnknownResultError extends Error {}

/** Translation keys of the error messages. Errors without a key aren't shown. */
export const SSO_ERROR_TEXTS: Partial<Record<SsoErrorEnum, string>> = {
  [SsoErrorEnum.HTTP_STATUS_NO_RESPONSE]: 'portal-unreachable',
  [SsoErrorEnum.NOT_APPLIED]: 'global-common-errors.update-failed',
  [SsoErrorEnum.RESULT_UNKNOWN]: 'global-common-errors.no-response',
  [SsoErrorEnum.AUTHENTICATION_FAILED]: 'global-sso-errors.error-authentication-failed',
  [SsoErrorEnum.AUTHORIZATION_FAILED]: 'global-sso-errors.error-authorization-failed',
  [SsoErrorEnum.ACCOUNT_DISABLED]: 'global-sso-errors.error-not-confirmed',
  [SsoErrorEnum.ACCOUNT_LOCKED]: 'global-sso-errors.error-account-locked',
  [SsoErrorEnum.INVALID_CREDENTIALS]: 'global-sso-errors.error-credentials',
  [SsoErrorEnum.INVALID_OTP]: 'one-time-password.invalid-otp',
  [SsoErrorEnum.INVALID_OTP_ACTIVATION]: 'global-sso-errors.invalid-otp-activation',
  [SsoErrorEnum.ACCOUNT_ALREADY_EXIST]: 'global-sso-errors.error-user-already-exist',
  [SsoErrorEnum.CHANGE_PASSWORD_COMPLEXITY_NOT_MEET]: 'create-password.message.bad-request',
  [SsoErrorEnum.CHANGE_PASSWORD_IDENTICAL_PASSWORD]: 'create-password.error-password-identical',
  [SsoErrorEnum.CREATE_PASSWORD_INVALID]: 'change-password.error-email',
  [SsoErrorEnum.CHANGE_PASSWORD_INVALID_EMAIL_OR_PASSWORD]: 'create-password.message.wrong-password',
  [SsoErrorEnum.INTERNAL_SERVER_ERROR]: 'global-common-errors.unexpected-system-error',
};

interface SsoErrorBody {
  error?: string;
  error_description?: string;
  code?: number;
  response?: { scimType?: string };
}

export function ssoErrorOf(error: unknown, flow?: AuthenticationFlowEnum): SsoErrorEnum {
  if (error instanceof NotAppliedError) return SsoErrorEnum.NOT_APPLIED;
  if (error instanceof UnknownResultError) return SsoErrorEnum.RESULT_UNKNOWN;
  const { status, error: body } = (error ?? {}) as Partial<HttpErrorResponse>;
  if (error instanceof TimeoutError || status === HttpConstants.HTTP_STATUS_NO_RESPONSE)
    return SsoErrorEnum.HTTP_STATUS_NO_RESPONSE;
  if (!body) return SsoErrorEnum.INTERNAL_SERVER_ERROR;
  const reason = reasonOf(body as SsoErrorBody, flow);
  if (reason) return reason;
  return status === HttpConstants.HTTP_STATUS_UNAUTHORIZED
    ? SsoErrorEnum.AUTHENTICATION_FAILED
    : SsoErrorEnum.INTERNAL_SERVER_ERROR;
}

function reasonOf(
  { error, error_description, code, response }: SsoErrorBody,
  flow?: AuthenticationFlowEnum,
): SsoErrorEnum | undefined {
  switch (error) {
    case 'invalid_grant':
    case 'invalid_credentials':
      return credentialsReason(error_description ?? '');
    case 'invalid_otp':
      return SsoErrorEnum.INVALID_OTP_ACTIVATION;
    case 'enrolled':
      return SsoErrorEnum.MFA_ALREADY_ENROLLED;
  }
  switch (code) {
    case 32:
      if (flow === AuthenticationFlowEnum.FORGOT_PASSWORD) return SsoErrorEnum.IGNORED_REASON;
      return flow === AuthenticationFlowEnum.CREATE_ACCOUNT
        ? SsoErrorEnum.CREATE_PASSWORD_INVALID
        : SsoErrorEnum.CHANGE_PASSWORD_INVALID_EMAIL_OR_PASSWORD;
    case 6:
      return SsoErrorEnum.CHANGE_PASSWORD_IDENTICAL_PASSWORD;
    case 18:
    case 9:
      return SsoErrorEnum.CHANGE_PASSWORD_COMPLEXITY_NOT_MEET;
  }
  return response?.scimType === 'uniqueness' ? SsoErrorEnum.ACCOUNT_ALREADY_EXIST : undefined;
}

/**
 * Returns why the credentials were refused. Only the description tells the reason: the error code is always the same.
 */
function credentialsReason(description: string): SsoErrorEnum {
  if (description.toLowerCase().includes('locked')) return SsoErrorEnum.ACCOUNT_LOCKED;
  if (description.includes('disabled')) return SsoErrorEnum.ACCOUNT_DISABLED;
  return description.indexOf('OTP') > 0 ? SsoErrorEnum.INVALID_OTP : SsoErrorEnum.INVALID_CREDENTIALS;
}
