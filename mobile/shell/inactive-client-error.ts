import { sitePath } from '@mobile/app/paths';

/** Base class of errors that the error page explains to the user. */
export abstract class HandledError extends Error {
  private translatedMessage = '';

  getTranslatedMessage() {
    return this.translatedMessage;
  }

  setTranslatedMessage(text: string) {
    this.translatedMessage = text;
  }
}

interface InactiveClient {
  name?: string;
  isWireless?: boolean;
}

/** Thrown if the client of the current page is no longer connected. */
export class InactiveClientError extends HandledError {
  readonly messageTokens: { clientName?: string };
  readonly redirectUrl: string;

  constructor(
    readonly inactiveClient: InactiveClient | null | undefined,
    siteId: string,
  ) {
    super('The client is no longer connected');
    this.messageTokens = { clientName: inactiveClient?.name };
    this.redirectUrl = sitePath(siteId, 'tabs', 'clients', 'client-list');
  }

  getMessageId() {
    return this.messageTokens.clientName
      ? 'global-common-errors.client-disconnected'
      : 'global-common-errors.client-disconnected-default';
  }

  getMessageTokenValues() {
    return this.messageTokens;
  }

  getRedirectUrl() {
    return this.redirectUrl;
  }

  getIconClass() {
    return this.inactiveClient && !this.inactiveClient.isWireless ? 'qv-wire-no' : 'qv-radios-no';
  }
}
