// `npm test`: everything that has to hold, from a fresh clone. Steps that don't need each other run side by side; what
// passes says so in a line, what fails shows all it has to say.
import { availableParallelism } from 'node:os';
import { provideChromium } from './chromium.mjs';
import { build, generate, install, requireNode, run, TOOLS } from './prepare.mjs';

requireNode();
install();
const hasBrowser = provideChromium();

const COLOURS = /\u001b\[[\d;]*m/g;
/** The list of script files, which says nothing about a failure. */
const BUILD_TABLE = /^[\w.-]+\.(js|css) +\|.*\n/gm;
const total = { passed: 0, failed: 0 };
let free = Math.max(2, Math.floor(availableParallelism() / 2));
const waiting = [];

/** Runs one step as soon as the machine has room for it; true when all of it passed. */
async function step(name, action) {
  if (free > 0) free--;
  else await new Promise(resolve => waiting.push(resolve));
  const start = Date.now();
  let output, isFine;
  try {
    [output, isFine] = [String(await action()), true];
  } catch (error) {
    [output, isFine] = [error.message, false];
  }
  const next = waiting.shift();
  if (next) next();
  else free++;
  const { passed, failed } = count(output.replace(COLOURS, ''), isFine);
  total.passed += passed;
  total.failed += failed;
  const tests = passed + failed > 1 ? `, ${passed} passed${failed ? `, ${failed} failed` : ''}` : '';
  console.log(`${isFine ? '✓' : '✗'} ${name} (${Math.round((Date.now() - start) / 1000)} s${tests})`);
  if (!isFine) console.log(`\n${output.replace(BUILD_TABLE, '')}\n`);
  return isFine;
}

/** The tests that the runners count; a step without them is one check, and one that broke off has failed. */
function count(output, isFine) {
  const summary = output
    .split('\n')
    .filter(line => /^ *Tests  |^ *\d+ (passed|failed|flaky)/.test(line))
    .join('\n');
  const sum = pattern => [...summary.matchAll(pattern)].reduce((number, [, found]) => number + Number(found), 0);
  const passed = sum(/(\d+) (?:passed|flaky)/g);
  const failed = sum(/(\d+) failed/g);
  if (!passed && !failed) return { passed: Number(isFine), failed: Number(!isFine) };
  return { passed, failed: isFine ? failed : Math.max(1, failed) };
}

/** The summary of the unit tests, whose runner can stand still after it. */
const summaryOf = output => output.replace(COLOURS, '').match(/^ *Test Files  [^]*^ *Duration  /m)?.[0];
const hasFailed = output => /\d+ (failed|errors?)\b/.test(summaryOf(output) ?? '');
const hasPassed = output => !!summaryOf(output) && !hasFailed(output);

await generate().catch(() => undefined); // the step of the texts tells what is wrong
const travel = (name, project) =>
  step(name, () => {
    if (!hasBrowser) throw new Error('No browser found: install Chromium or Google Chrome, or name one with CHROMIUM.');
    return run([...TOOLS.playwright, 'test', `--project=${project}`]);
  });
const built = step('production build', () => build());
// one after the other: both run the generators
const builtForPhones = built.then(() => step('build for phones', () => build('production,phone')));
await Promise.all([
  built.then(isBuilt => isBuilt && travel('journeys', 'browser')),
  builtForPhones.then(isBuilt => isBuilt && travel('journeys on phones', 'phone')),
  step('unit tests', () =>
    run([...TOOLS.ng, 'test', '--watch=false', '--reporters=dot'], { isDone: hasPassed, hasFailed }),
  ),
  step('lint', async () => {
    await run([...TOOLS.eslint, '.', '--cache', '--cache-location', '.angular/eslint']);
    return run([...TOOLS.prettier, '--check', '--log-level', 'warn', '.']);
  }),
  step('types', () => run([...TOOLS.tsc, '--noEmit', '-p', 'tsconfig.json'])),
  step('texts', () => run(['tools/texts.mjs', '--check'])),
  step('projects for phones', () => run([...TOOLS.vitest, 'run', '--root', 'tools/phones'])),
  step('cloud tests', () => run([...TOOLS.vitest, 'run', '--config', 'cloud/vitest.config.ts'])),
]);

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);
