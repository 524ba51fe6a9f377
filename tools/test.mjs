// `npm test` runs all checks and tests, also in a fresh clone. Independent steps run in parallel. A successful step
// prints one line, a failed step its whole output.
import { availableParallelism } from 'node:os';
import { provideChromium } from './chromium.mjs';
import { build, generate, install, requireNode, run, TOOLS } from './prepare.mjs';

requireNode();
install();
const hasBrowser = provideChromium();

const COLOURS = /\u001b\[[\d;]*m/g;
/** The list of script files that a build prints. It is removed from the output of failed steps. */
const BUILD_TABLE = /^[\w.-]+\.(js|css) +\|.*\n/gm;
const total = { passed: 0, failed: 0 };
let freeProcessors = Math.max(2, Math.floor(availableParallelism() / 2));
const waiting = [];

/** Runs a step as soon as a processor is free. Returns true if everything in it has passed. */
async function step(name, action) {
  if (freeProcessors > 0) freeProcessors--;
  else await new Promise(resolve => waiting.push(resolve));
  const start = Date.now();
  let output, hasSucceeded;
  try {
    [output, hasSucceeded] = [String(await action()), true];
  } catch (error) {
    [output, hasSucceeded] = [error.message, false];
  }
  const next = waiting.shift();
  if (next) next();
  else freeProcessors++;
  const { passed, failed } = count(output.replace(COLOURS, ''), hasSucceeded);
  total.passed += passed;
  total.failed += failed;
  const tests = passed + failed > 1 ? `, ${passed} passed${failed ? `, ${failed} failed` : ''}` : '';
  console.log(`${hasSucceeded ? '✓' : '✗'} ${name} (${Math.round((Date.now() - start) / 1000)} s${tests})`);
  if (!hasSucceeded) console.log(`\n${output.replace(BUILD_TABLE, '')}\n`);
  return hasSucceeded;
}

/**
 * Counts the tests in the output of a test runner. A step without tests counts as one test. An aborted step has at
 * least one failed test.
 */
function count(output, hasSucceeded) {
  const summary = output
    .split('\n')
    .filter(line => /^ *Tests  |^ *\d+ (passed|failed|flaky)/.test(line))
    .join('\n');
  const sum = pattern => [...summary.matchAll(pattern)].reduce((number, [, found]) => number + Number(found), 0);
  const passed = sum(/(\d+) (?:passed|flaky)/g);
  const failed = sum(/(\d+) failed/g);
  if (!passed && !failed) return { passed: Number(hasSucceeded), failed: Number(!hasSucceeded) };
  return { passed, failed: hasSucceeded ? failed : Math.max(1, failed) };
}

await generate().catch(() => undefined); // ignore errors here: the step that checks the texts reports them
const runJourneys = (name, project) =>
  step(name, () => {
    if (!hasBrowser)
      throw new Error('No browser found: install Chromium or Google Chrome, or set CHROMIUM to the path of a browser.');
    return run([...TOOLS.playwright, 'test', `--project=${project}`]);
  });
const built = step('production build', () => build());
// one build after the other, because both run the generators, which write to the same folder
const builtForPhones = built.then(() => step('phone build', () => build('production,phone')));
await Promise.all([
  built.then(isBuilt => isBuilt && runJourneys('end-to-end tests', 'browser')),
  builtForPhones.then(isBuilt => isBuilt && runJourneys('end-to-end tests of the phone build', 'phone')),
  step('unit tests', () => run([...TOOLS.ng, 'test', '--watch=false', '--reporters=dot'])),
  step('lint', async () => {
    await run([...TOOLS.eslint, '.', '--cache', '--cache-location', '.angular/eslint']);
    return run([...TOOLS.prettier, '--check', '--log-level', 'warn', '.']);
  }),
  // `tsc` is faster than `npm run types`, and the build of the unit tests already checks the templates
  step('types', () => run([...TOOLS.tsc, '--noEmit', '-p', 'tsconfig.json'])),
  step('texts', () => run(['tools/texts.mjs', '--check'])),
  step('phone projects', () => run([...TOOLS.vitest, 'run', '--root', 'tools/phones'])),
  step('cloud tests', () => run([...TOOLS.vitest, 'run', '--config', 'cloud/vitest.config.ts'])),
]);

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);
