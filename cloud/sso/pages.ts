/*
 * Serves the web pages behind the links in the mails: one activates an account, the other sets a
 * new password. Each link carries a token that stands for an e-mail address, and redeeming it
 * leads to the account. A token that yields no account ends at the shared page for expired links.
 */
import type { FastifyInstance } from 'fastify';
import Type from 'typebox';
import { validate } from '../validation';
import type { Cloud } from '../cloud';
import { escapeHtml, page } from '../demo/html';
import { isStrongPassword } from './credentials';

const Token = Type.Object({ token: Type.String() });
const NewPassword = Type.Object({ token: Type.String(), password: Type.String() });

const EXPIRED = page('This link has expired', '<p>Request a new one in the application.</p>');

/** Registers the pages that the e-mails link to. */
export function pages(app: FastifyInstance, cloud: Cloud): void {
  app.get('/confirm', (request, reply) => {
    const account = cloud.model.accounts.find(
      cloud.accountService.confirmations.redeem(validate(Token, request.query).token) ?? '',
    );
    if (account) account.isActivated = true;
    return reply
      .type('text/html')
      .send(account ? page('Your account is active', '<p>Go back to the application and continue.</p>') : EXPIRED);
  });

  // Only shows the form and doesn't redeem the token, which must remain usable for the submission.
  // An expired link is therefore noticed only after the user submits a password.
  app.get('/new-password', (request, reply) =>
    reply.type('text/html').send(form(validate(Token, request.query).token)),
  );

  app.post('/new-password', (request, reply) => {
    const { token, password } = validate(NewPassword, request.body);
    reply.type('text/html');
    // Must come before the token is redeemed, so that the user can correct a weak password with
    // the same link.
    if (!isStrongPassword(password)) return reply.send(form(token, 'The password is too simple.'));
    const account = cloud.model.accounts.find(cloud.accountService.passwordResets.redeem(token) ?? '');
    if (!account) return reply.send(EXPIRED);
    // Also cancels the links of other reset mails to this address, for instance after the user
    // requested two.
    cloud.accountService.passwordResets.revoke(email => email === account.email);
    cloud.model.accounts.setPassword(account, password);
    // Chosen before the activation below, which would otherwise make the first title appear each
    // time.
    const title = account.isActivated ? 'Your password has changed' : 'Your account is active';
    // the link came by e-mail, so the user has access to the address
    account.isActivated = true;
    // the real service links to the phone application's own URL scheme, which a browser can't open
    return reply.send(page(title, `<p><a href="${cloud.addresses().restApiUrl}/">Back to the application</a></p>`));
  });
}

/**
 * The token travels in a hidden field from the link to the submission. It is escaped because it
 * comes from the request, while `problem` is inserted as it is and must be fixed text.
 */
const form = (token: string, problem = '') =>
  page(
    'Choose a new password',
    `<p>${problem} At least 10 characters, with a lower-case and an upper-case letter, a digit and a special character.</p>
    <form method="post" action="/new-password">
      <input type="hidden" name="token" value="${escapeHtml(token)}" />
      <label>New password <input name="password" type="password" autocomplete="new-password" /></label>
      <button>Save</button>
    </form>`,
  );
