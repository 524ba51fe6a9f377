import { deepEqual } from '@common/core/records';

export interface RadiusServerBody {
  serverHost?: string;
  sharedSecret?: string;
  timeout?: number;
  retryCount?: number;
  authPort?: number;
  accountingPort?: number;
}

/** A server that authenticates the clients of a network. */
export class RadiusServer {
  static readonly RADIUS_SERVER_HOST_MAX_LENGTH = 127;
  static readonly RADIUS_SHARED_SECRET_MAX_LENGTH = 64;
  static readonly RADIUS_SERVER_TIMEOUT_DEFAULT = 5;
  static readonly RADIUS_SERVER_TIMEOUT_MIN = 1;
  static readonly RADIUS_SERVER_TIMEOUT_MAX = 30;
  static readonly RADIUS_SERVER_RETRY_COUNT_DEFAULT = 3;
  static readonly RADIUS_SERVER_RETRY_COUNT_MIN = 1;
  static readonly RADIUS_SERVER_RETRY_COUNT_MAX = 5;
  static readonly RADIUS_SERVER_AUTH_PORT_DEFAULT = 1812;
  static readonly RADIUS_SERVER_AUTH_PORT_MIN = 1;
  static readonly RADIUS_SERVER_AUTH_PORT_MAX = 65535;
  static readonly RADIUS_SERVER_ACCOUNTING_PORT_DEFAULT = 1813;
  static readonly RADIUS_SERVER_ACCOUNTING_PORT_MIN = 1;
  static readonly RADIUS_SERVER_ACCOUNTING_PORT_MAX = 65535;
  static readonly RADIUS_SERVER_NAS_IDENTIFIER_MAX_LENGTH = 64;

  serverHost = '';
  sharedSecret = '';
  timeout = RadiusServer.RADIUS_SERVER_TIMEOUT_DEFAULT;
  retryCount = RadiusServer.RADIUS_SERVER_RETRY_COUNT_DEFAULT;
  authPort = RadiusServer.RADIUS_SERVER_AUTH_PORT_DEFAULT;
  accountingPort = RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_DEFAULT;
  /** The host in the response. It stays valid even if the site no longer supports host names. */
  storedHost?: string;

  /**
   * Whether the service has stored a secret that its responses don't contain. The secret stays valid until the user
   * enters a new one.
   */
  private isSecretHidden = false;

  constructor(source?: RadiusServerBody | RadiusServer | null) {
    this.copy(source);
  }

  get isSecretRequired() {
    return !this.isSecretHidden;
  }

  /** Copies the values of another server, or sets the defaults. */
  copy(source?: RadiusServerBody | RadiusServer | null) {
    this.isSecretHidden =
      source instanceof RadiusServer
        ? source.isSecretHidden
        : !!source?.serverHost && (source.sharedSecret ?? undefined) === undefined;
    this.storedHost = source instanceof RadiusServer ? source.storedHost : source?.serverHost;
    this.serverHost = source?.serverHost ?? '';
    this.sharedSecret = source?.sharedSecret ?? '';
    this.timeout = source?.timeout ?? RadiusServer.RADIUS_SERVER_TIMEOUT_DEFAULT;
    this.retryCount = source?.retryCount ?? RadiusServer.RADIUS_SERVER_RETRY_COUNT_DEFAULT;
    this.authPort = source?.authPort ?? RadiusServer.RADIUS_SERVER_AUTH_PORT_DEFAULT;
    this.accountingPort = source?.accountingPort ?? RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_DEFAULT;
  }

  equals(other?: RadiusServer | null) {
    return !!other && deepEqual(this, other);
  }

  isValid() {
    return !!this.serverHost && (!!this.sharedSecret || this.isSecretHidden);
  }

  /** Returns `null` for an incomplete server. Omits an empty secret, so that the stored secret stays valid. */
  prepareData() {
    if (!this.isValid()) return null;
    return {
      serverHost: this.serverHost,
      ...(this.sharedSecret && { sharedSecret: this.sharedSecret }),
      timeout: within(
        this.timeout,
        RadiusServer.RADIUS_SERVER_TIMEOUT_MIN,
        RadiusServer.RADIUS_SERVER_TIMEOUT_MAX,
        RadiusServer.RADIUS_SERVER_TIMEOUT_DEFAULT,
      ),
      retryCount: within(
        this.retryCount,
        RadiusServer.RADIUS_SERVER_RETRY_COUNT_MIN,
        RadiusServer.RADIUS_SERVER_RETRY_COUNT_MAX,
        RadiusServer.RADIUS_SERVER_RETRY_COUNT_DEFAULT,
      ),
      authPort: within(
        this.authPort,
        RadiusServer.RADIUS_SERVER_AUTH_PORT_MIN,
        RadiusServer.RADIUS_SERVER_AUTH_PORT_MAX,
        RadiusServer.RADIUS_SERVER_AUTH_PORT_DEFAULT,
      ),
      accountingPort: within(
        this.accountingPort,
        RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_MIN,
        RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_MAX,
        RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_DEFAULT,
      ),
    };
  }
}

/** Returns the value as a number, or the default if it is out of range. Form fields can pass numbers as strings. */
function within(value: number, min: number, max: number, fallback: number) {
  const number = Number(value);
  return number >= min && number <= max ? number : fallback;
}
