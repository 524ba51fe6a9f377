// Prepares everything that serving and testing need. Uses only Node.js, because a fresh clone has no packages yet.
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));

/** Each of these scripts writes its results to dist/assets. */
export const GENERATORS = ['tools/texts.mjs', 'tools/icons.mjs', 'tools/countries-timezones.mjs'].filter(existsSync);

const SOURCES = [
  'mobile',
  'common',
  'assets',
  ...GENERATORS,
  'tools/pictures.mjs',
  'tools/prepare.mjs',
  'angular.json',
  'tsconfig.json',
  'tsconfig.app.json',
  'package.json',
  'package-lock.json',
];

/** The command lines of the installed tools. */
export const TOOLS = {
  ng: ['node_modules/@angular/cli/bin/ng.js'],
  tsx: ['node_modules/tsx/dist/cli.mjs'],
  eslint: ['node_modules/eslint/bin/eslint.js'],
  prettier: ['node_modules/prettier/bin/prettier.cjs'],
  tsc: ['node_modules/typescript/bin/tsc'],
  vitest: ['node_modules/vitest/vitest.mjs'],
  playwright: ['node_modules/@playwright/test/cli.js'],
};

export function requireNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major > 20 || (major === 20 && minor >= 19)) return;
  console.error(`Node.js 20.19 or newer is required, but this is ${process.versions.node}.`);
  process.exit(1);
}

export function install(folder = '.') {
  if (isInstalled(folder)) return;
  console.log('Installing the packages ...');
  // `npm ci` would delete the installed packages and load all of them again.
  const command = existsSync(join(folder, 'node_modules')) ? 'install' : 'ci';
  const { status } = spawnSync('npm', [command, '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: folder,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) process.exit(status ?? 1);
}

/**
 * Whether all packages are installed. Optional ones may be missing, because some of them are made for other platforms.
 */
function isInstalled(folder) {
  const { packages } = JSON.parse(readFileSync(join(folder, 'package-lock.json'), 'utf8'));
  return Object.entries(packages).every(([path, { version, optional }]) => {
    if (path === '') return true;
    const manifest = join(folder, path, 'package.json');
    return existsSync(manifest) ? JSON.parse(readFileSync(manifest, 'utf8')).version === version : optional;
  });
}

/** Builds the application, unless the last build has the same configuration and the same sources. */
export async function build(configuration = 'production') {
  // the output folder that angular.json sets for the configuration
  const folder = configuration.split(',').includes('phone') ? 'dist/phone' : 'dist/app';
  const stampFile = join(folder, 'build.json');
  const stamp = JSON.stringify({ configuration, sources: digestOf(SOURCES) });
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp) return 'nothing has changed';
  await generate();
  const output = await runBuild(configuration);
  addCompileHint(folder);
  writeFileSync(stampFile, stamp);
  return output;
}

/**
 * Runs the Angular build. Combines chunks that are always loaded together, so that the first screen loads two scripts
 * instead of dozens.
 */
export const runBuild = configuration =>
  run([...TOOLS.ng, 'build', '--configuration', configuration, '--progress=false'], {
    env: { ...process.env, NG_BUILD_OPTIMIZE_CHUNKS: '1' },
  });

/**
 * Adds a comment that makes browsers compile each script completely, in the background while it loads. Without it,
 * functions are compiled when they are first called, which would delay taps.
 */
function addCompileHint(folder) {
  for (const script of readdirSync(folder).filter(name => name.endsWith('.js'))) {
    const path = join(folder, script);
    writeFileSync(path, `//# allFunctionsCalledOnLoad\n${readFileSync(path, 'utf8')}`);
  }
}

export async function generate() {
  for (const generator of GENERATORS) await run([generator]);
}

/** Runs a Node.js program. Resolves with its output, or rejects with the output as the error message. */
export function run(args, { node = process.execPath, cwd, env = process.env } = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(node, args, { cwd, env, stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    for (const stream of [child.stdout, child.stderr])
      stream.setEncoding('utf8').on('data', text => {
        output += text;
      });
    child.on('error', reject);
    child.on('close', status =>
      status === 0 ? resolve(output) : reject(new Error(output.trim() || `${args[0]} ended with ${status}`)),
    );
  });
}

function digestOf(paths) {
  const hash = createHash('sha256');
  const add = path => {
    if (!existsSync(path) || path.endsWith('.spec.ts')) return;
    if (statSync(path).isDirectory()) for (const name of readdirSync(path).sort()) add(join(path, name));
    else hash.update(path).update('\0').update(readFileSync(path));
  };
  paths.forEach(add);
  return hash.digest('hex');
}
