import { DEMONSTRATION_ACCOUNTS, DEMONSTRATION_PASSWORD } from './model/demonstration';
import { startCloud } from './server';

const port = Number(process.env['PORT'] ?? 8100);

try {
  const { url } = await startCloud({
    port,
    hasLiveReload: process.argv.includes('--dev'),
    isLarge: process.argv.includes('--scale'),
  });
  console.log(`
  Vantrel is ready   ${url}
  Control page       ${url}/demo

  Sign in with the password ${DEMONSTRATION_PASSWORD} as
${DEMONSTRATION_ACCOUNTS.map(({ email, about }) => `    ${email.padEnd(24)} ${about}`).join('\n')}

  Press Ctrl-C to stop.
`);
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(`Port ${port} is in use. Stop the program that uses it, or choose another port with PORT.`);
  process.exit(1);
}
