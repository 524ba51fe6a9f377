export interface Mail {
  to: string;
  subject: string;
  text: string;
  link?: string;
  time: string;
}

/** E-mails that the service would have sent, newest first. */
export class Outbox {
  readonly mails: Mail[] = [];

  send(to: string, subject: string, text: string, link?: string): void {
    this.mails.unshift({ to, subject, text, link, time: new Date().toISOString() });
  }
}
