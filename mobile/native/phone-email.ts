import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

export interface Email {
  to: string[];
  subject: string;
  /** May hold markup. */
  body: string;
  /** Each as "base64:", the file's name, "//" and its content. */
  attachments: string[];
}

/** An iPhone composes an e-mail only for an account of its Mail. */
export class MissingEmailAccount extends Error {
  constructor() {
    super('The phone has no e-mail account');
  }
}

/** Opens the phone's own e-mail composition; the person sends or drops the message there. */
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
    // A link to a browser's e-mail program can't carry files: they are saved beside it.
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
