// `npm start` installs, builds and serves the application with the simulated cloud.
//   --dev    rebuilds after every change and reloads open pages
//   --scale  serves a network of the maximum size
import { spawn } from 'node:child_process';
import { mkdirSync, rmSync, watch } from 'node:fs';
import { build, generate, install, requireNode, TOOLS } from './prepare.mjs';

requireNode();
install();
if (process.argv.includes('--dev')) await develop();
else await start();

async function start() {
  console.log('Building the application, if it has changed ...');
  try {
    await build();
  } catch (error) {
    console.error(error.message);
    process.exit(1);
  }
  const { register } = await import('tsx/esm/api');
  register();
  await import('../cloud/serve.ts');
}

async function develop() {
  await generate();
  rmSync('dist/app', { recursive: true, force: true });
  mkdirSync('dist/app', { recursive: true });
  console.log('Building the application ...');

  const children = [
    spawn(process.execPath, [...TOOLS.ng, 'build', '--watch', '--configuration', 'development', '--progress=false'], {
      stdio: ['ignore', 'pipe', 'inherit'],
    }),
  ];
  let output = '';
  children[0].stdout.setEncoding('utf8').on('data', text => {
    output += text;
    const [, result, time] = /bundle generation (complete|failed)\. \[([^\]]*)\]/.exec(output) ?? [];
    if (!result) return;
    console.log(result === 'complete' ? `Built in ${time}` : output.trim());
    output = '';
    // start the cloud once, after the first build: `tsx watch` restarts it when its own files change
    if (children.length === 1)
      children.push(
        spawn(
          process.execPath,
          [...TOOLS.tsx, 'watch', '--clear-screen=false', 'cloud/serve.ts', ...process.argv.slice(2)],
          { stdio: 'inherit' },
        ),
      );
  });

  let pause;
  watch('assets', { recursive: true }, () => {
    clearTimeout(pause);
    pause = setTimeout(() => generate().catch(error => console.error(error.message)), 200);
  });
  const end = () => {
    children.forEach(child => child.kill());
    process.exit();
  };
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, end);
  for (const child of children) child.on('exit', end);
}
