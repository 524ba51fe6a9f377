import { demoCloud } from '../../common/wire/demo-cloud';
import { environment } from '../../mobile/app/environment.phone';
import { refreshToken, test as base } from '../journey';
import { type BridgeCall, NativeHalf, type System } from './native-half';
import { type PluginHeader, readPlugins } from './plugins';
import type { BrowserContext, Page, Route } from '@playwright/test';
import { existsSync, readFileSync } from 'node:fs';
import { extname, join } from 'node:path';

declare global {
  interface Window {
    Capacitor: {
      fromNative(result: object): void;
      triggerEvent(name: string, target: string): void;
      addListener(plugin: string, event: string, listener: unknown): unknown;
      nativePromise(plugin: string, method: string, options?: object): Promise<unknown>;
      nativeCallback(plugin: string, method: string, options?: object): unknown;
      Plugins: Record<string, Record<string, unknown>>;
      PluginHeaders: PluginHeader[];
    };
    /** Called for each URL that the hidden browser opens. The application uses this browser to sign in. */
    inAppBrowserListener?: (event: { type: string; url: string }) => void;
    cordova: unknown;
  }
}

const APPLICATION = 'dist/phone';
const ORIGIN = 'https://localhost';
const SERVICES = [environment.restApiUrl, environment.healthApiUrl, environment.ssoFqdn];
const BRIDGE = readFileSync('node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js', 'utf8');
const TYPES: Record<string, string> = {
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.html': 'text/html',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
};
const AGENTS = {
  ios: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148',
  android:
    'Mozilla/5.0 (Linux; Android 15; Pixel 8; wv) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/150.0.0.0 Mobile Safari/537.36',
};

/** The objects by which Capacitor's bridge detects the operating system. */
const NATIVE_OBJECTS = {
  android: 'window.androidBridge = { postMessage: text => window.askPhone(JSON.parse(text)) };',
  ios: 'window.webkit = { messageHandlers: { bridge: { postMessage: call => window.askPhone(call) } } };',
};

/** Runs the phone build with Capacitor's own bridge. The simulated cloud replaces the real service. */
export const test = base.extend<{ system: System; phone: NativeHalf }>({
  system: ['android', { option: true }],
  userAgent: ({ system }, use) => use(AGENTS[system]),
  baseURL: ({}, use) => use(ORIGIN),

  phone: async ({ page, context, server, system }, use) => {
    const service = new Service(server.url);
    const phone = new NativeHalf(page, system, address => service.follow(address));
    await context.route(`${ORIGIN}/**`, serveApplication);
    await context.route(
      ({ href }) => SERVICES.some(url => href.startsWith(url)),
      route => {
        if (!phone.isOnline) return route.abort('internetdisconnected');
        return phone.isNetworkSilent ? undefined : service.answer(route);
      },
    );
    await installBridge(context, page, phone);
    await use(phone);
  },

  signIn: async ({ page, cloud, phone }, use) => {
    await use(async (email, address = '/') => {
      phone.storeSignIn(...refreshToken(cloud, email));
      await page.goto(address);
    });
  },
});

export { expect } from '../journey';

async function installBridge(context: BrowserContext, page: Page, phone: NativeHalf) {
  await page.exposeFunction('askPhone', (call: BridgeCall) => void phone.handleCall(call));
  page.on('request', request => {
    if (request.isNavigationRequest() && request.frame() === page.mainFrame()) phone.resetPage();
  });
  const script = [
    'window.Capacitor = { Plugins: {} };',
    NATIVE_OBJECTS[phone.system],
    BRIDGE,
    `(${describePlugins})(${JSON.stringify(readPlugins())});`,
  ].join('\n');
  await context.addInitScript(`if (location.origin === '${ORIGIN}') { ${script} }`);
}

/** Runs in the page and defines the plugins. On a phone, a script of the native shell does this. */
function describePlugins(headers: PluginHeader[]) {
  const { Capacitor } = window;
  for (const { name, methods } of headers) {
    const plugin: Record<string, unknown> = (Capacitor.Plugins[name] = {});
    plugin['addListener'] = (event: string, listener: unknown) => Capacitor.addListener(name, event, listener);
    for (const { name: method, rtype } of methods) {
      if (method === 'addListener' || method === 'removeListener') continue;
      plugin[method] = (options?: object) =>
        rtype === 'promise'
          ? Capacitor.nativePromise(name, method, options)
          : Capacitor.nativeCallback(name, method, options);
    }
  }
  Capacitor.PluginHeaders = headers;
  const ask = (method: string, options?: object) => Capacitor.nativeCallback('InAppBrowser', method, options);
  const open = (url: string, target: string, options?: string) => {
    ask('open', { url, target, options });
    return {
      addEventListener: (_: string, listener: Window['inAppBrowserListener']) =>
        (window.inAppBrowserListener = listener),
      executeScript: (script: { code: string }) => ask('executeScript', script),
      close: () => ask('close'),
    };
  };
  window.cordova = { InAppBrowser: { open } };
}

/**
 * Serves the built files like the native shell. Paths without a file extension are routes of the application, and
 * return `index.html`.
 */
function serveApplication(route: Route) {
  const { pathname } = new URL(route.request().url());
  const file = join(APPLICATION, decodeURIComponent(pathname));
  const extension = extname(file);
  if (extension && !existsSync(file)) return route.fulfill({ status: 404, body: '' });
  return route.fulfill({
    contentType: TYPES[extension || '.html'] ?? 'application/octet-stream',
    path: extension ? file : join(APPLICATION, 'index.html'),
  });
}

/** Redirects requests for the real service to the simulated cloud. */
class Service {
  private readonly signedIn: string;

  constructor(private readonly cloud: string) {
    this.signedIn = `${cloud}/signed-in`;
  }

  async answer(route: Route) {
    const request = route.request();
    const headers = Object.fromEntries(
      Object.entries(request.headers()).filter(([name]) => !/^(host|origin|referer|content-length)$/.test(name)),
    );
    try {
      const answer = await fetch(this.toCloudUrl(request.url()), {
        method: request.method(),
        headers,
        body: this.replaceClient(request.postData() ?? '') || undefined,
        redirect: 'manual',
      });
      const responseHeaders = [...answer.headers].filter(
        ([name]) => !/^(content-(encoding|length)|transfer-encoding)$/.test(name),
      );
      await route.fulfill({
        status: answer.status,
        headers: Object.fromEntries(responseHeaders),
        body: Buffer.from(await answer.arrayBuffer()),
      });
    } catch {
      await route.abort().catch(() => undefined);
    }
  }

  async follow(address: string): Promise<string[]> {
    const answer = await fetch(this.toCloudUrl(address), { redirect: 'manual' });
    const next = answer.headers.get('location');
    return next ? [address, next.replace(this.signedIn, environment.ssoRedirectUrl)] : [address];
  }

  private toCloudUrl(address: string) {
    const { restApiUrl, healthApiUrl, ssoFqdn } = environment;
    return this.replaceClient(address)
      .replace(healthApiUrl, `${this.cloud}/health`)
      .replace(ssoFqdn, `${this.cloud}/sso`)
      .replace(restApiUrl, this.cloud);
  }

  /**
   * Replaces the ID and the redirect URL of the application, because the simulated sign-on service accepts only its own.
   */
  private replaceClient(text: string) {
    return text
      .replace(/(client_id=)[^&]*/, `$1${demoCloud('').clientId}`)
      .replace(/(redirect_uri=)[^&]*/, `$1${encodeURIComponent(this.signedIn)}`);
  }
}
