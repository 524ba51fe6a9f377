export interface Mail {
  to: string;
  subject: string;
  text: string;
  link?: string;
  time: string;
}

/** The e-mails that the service would send. */
export class Outbox {
  readonly mails: Mail[] = [];

  send(to: string, subject: string, text: string, link?: string): void {
    this.mails.unshift({ to, subject, text, link, time: new Date().toISOString() });
  }
}
