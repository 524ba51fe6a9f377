import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findChromium } from '../chromium.mjs';

/**
 * Controls Chromium through its debugging pipe and enables only the features that a benchmark needs. Used instead of
 * Playwright, which observes every request and console message and so doubles the start time of a page.
 */
export class Browser {
  #folder = mkdtempSync(join(tmpdir(), 'bench-'));
  #calls = new Map();
  #lastCall = 0;
  #marks = [];
  #received = '';
  #exited;
  #hasExited = false;

  constructor() {
    const root = process.getuid?.() === 0 ? ['--no-sandbox'] : [];
    const options = [
      '--headless=new',
      '--remote-debugging-pipe',
      `--user-data-dir=${this.#folder}`,
      '--no-first-run',
      '--disable-extensions',
      ...root,
    ];
    this.process = spawn(findChromium(), options, { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] });
    this.process.stdio[4].setEncoding('utf8').on('data', text => this.#receive(text));
    // when the browser exits, its pipes report errors: ignore them, because `#exited` handles the exit
    for (const pipe of this.process.stdio.slice(3)) pipe.on('error', () => undefined);
    this.#exited = new Promise(resolve => this.process.on('exit', resolve)).then(() => {
      this.#hasExited = true;
      this.#rejectCalls();
    });
  }

  /** Opens a page with the screen of a phone, in a browser context of its own: no cache or storage is shared. */
  async openPage({ cpuSlowdown }) {
    const { browserContextId } = await this.call('Target.createBrowserContext');
    const { targetId } = await this.call('Target.createTarget', { url: 'about:blank', browserContextId });
    const { sessionId } = await this.call('Target.attachToTarget', { targetId, flatten: true });
    const call = (method, parameters) => this.call(method, parameters, sessionId);
    await call('Emulation.setDeviceMetricsOverride', { width: 390, height: 844, deviceScaleFactor: 2, mobile: true });
    await call('Emulation.setCPUThrottlingRate', { rate: cpuSlowdown });
    return {
      call,
      open: url => call('Page.navigate', { url }),
      /**
       * Runs a function in the page. Only the function's source code is sent, so it can't use variables from outside.
       */
      async run(task, ...values) {
        const expression = `(${task})(${values.map(value => JSON.stringify(value)).join()})`;
        const { result, exceptionDetails } = await call('Runtime.evaluate', {
          expression,
          awaitPromise: true,
          returnByValue: true,
        });
        if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
        return result.value;
      },
      close: () => this.call('Target.disposeBrowserContext', { browserContextId }),
    };
  }

  /**
   * Returns the marks that pages set with `console.timeStamp` during the task. The time of a mark is the CPU time of
   * the page, in ms, which doesn't depend on what else the machine does.
   */
  async record(task) {
    this.#marks = [];
    await this.call('Tracing.start', {
      transferMode: 'ReportEvents',
      traceConfig: { includedCategories: ['devtools.timeline'] },
    });
    await task();
    await Promise.all([this.#expect('Tracing.tracingComplete'), this.call('Tracing.end')]);
    return this.#marks
      .sort((a, b) => a.ts - b.ts)
      .map(({ args, tts }) => ({ name: args.data.message, time: tts / 1000 }));
  }

  call(method, params = {}, sessionId) {
    const id = ++this.#lastCall;
    this.process.stdio[3].write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
    return this.#expect(id);
  }

  async close() {
    // ignore the error: the browser can exit before it has sent the response
    this.call('Browser.close').catch(() => undefined);
    await this.#exited;
    rmSync(this.#folder, { recursive: true, force: true, maxRetries: 5 });
  }

  /** Returns a promise of the response to the call with this ID, or of the next event with this name. */
  #expect(idOrEvent) {
    const response = new Promise((resolve, reject) => this.#calls.set(idOrEvent, { resolve, reject }));
    if (this.#hasExited) this.#rejectCalls();
    return response;
  }

  /** Rejects pending calls: if they never settled, Node.js would exit without a message. */
  #rejectCalls() {
    for (const { reject } of this.#calls.values()) reject(new Error('The browser has exited'));
    this.#calls.clear();
  }

  #receive(text) {
    const messages = (this.#received + text).split('\0');
    this.#received = messages.pop();
    for (const { id, result, error, method, params } of messages.map(message => JSON.parse(message))) {
      if (method === 'Tracing.dataCollected')
        this.#marks.push(...params.value.filter(({ name }) => name === 'TimeStamp'));
      const call = this.#calls.get(id ?? method);
      this.#calls.delete(id ?? method);
      if (error) call?.reject(new Error(error.message));
      else call?.resolve(result);
    }
  }
}
