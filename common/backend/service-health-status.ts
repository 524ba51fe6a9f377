/** The health that the service reports. `messages` explain an outage, by two-letter language code. */
export class ServiceHealthStatus {
  readonly status?: string;
  readonly messages?: Record<string, string | string[]>;

  constructor(body?: Pick<ServiceHealthStatus, 'status' | 'messages'> | null) {
    this.status = body?.status;
    this.messages = body?.messages;
  }

  get isPortalInOutage(): boolean {
    return this.status !== 'ok';
  }

  getMessages(locale: string): string[] | undefined {
    const messages = this.messages?.[locale.slice(0, 2)] ?? this.messages?.['en'];
    return typeof messages === 'string' ? [messages] : messages;
  }
}
