import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

export interface Email {
  to: string[];
  subject: string;
  /** May contain HTML. */
  body: string;
  /** Each has the form `base64:FILENAME//CONTENT`. */
  attachments: string[];
}

/** Thrown if the phone can't compose an e-mail, for example on iOS without an account in the Mail application. */
export class MissingEmailAccount extends Error {
  constructor() {
    super('The phone has no e-mail account');
  }
}

/** Opens a new message in the phone's e-mail application, where the user sends or discards it. */
@Injectable({ providedIn: 'root' })
export class PhoneEmail {
  private readonly phone = inject(Phone);

  async compose({ attachments, ...email }: Email) {
    const files = attachments.map(readAttachment);
    if (this.phone.isReal) {
      const { EmailComposer } = await import('capacitor-email-composer');
      if (!(await EmailComposer.hasAccount()).hasAccount) throw new MissingEmailAccount();
      await EmailComposer.open({
        ...email,
        isHtml: true,
        attachments: files.map(({ name, content }) => ({ type: 'base64', name, path: content })),
      });
      return;
    }
    // a `mailto:` link can't have attachments: download them instead
    for (const { name, content } of files) openLink(`data:application/octet-stream;base64,${content}`, name);
    openLink(`mailto:${email.to.map(encodeURIComponent).join(',')}?subject=${encodeURIComponent(email.subject)}`);
  }
}

function readAttachment(text: string) {
  const [, name, content] = /^base64:(.*?)\/\/(.*)$/s.exec(text) ?? [];
  if (!name) throw new Error('an attachment has to begin with "base64:" and its name');
  return { name, content };
}

function openLink(address: string, download?: string) {
  const link = document.createElement('a');
  link.href = address;
  if (download) link.download = download;
  link.click();
}
