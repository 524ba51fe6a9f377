import { startCloud } from './server';

/** Starts a cloud for a test, with functions that send requests as the application does. */
export async function startTestCloud() {
  const { cloud, url, stop } = await startCloud({ port: 0 });

  async function send(address: string, { headers = {}, ...init }: RequestInit = {}) {
    const reply = await fetch(address, {
      redirect: 'manual',
      ...init,
      headers: { 'X-CVN-API-VERSION': '18', ...headers },
    });
    const text = await reply.text();
    return {
      status: reply.status,
      location: reply.headers.get('Location'),
      body: text.startsWith('{') ? JSON.parse(text) : text,
    };
  }

  return {
    cloud,
    url,
    stop,
    /** Sends a request to the REST service as this user. */
    async api(email: string, method: string, path: string, body?: object) {
      const token = cloud.accessTokens.issue(cloud.model.accounts.find(email)!, 60);
      return send(url + path, {
        method,
        body: body && JSON.stringify(body),
        headers: { Authorization: `Bearer ${token}` },
      });
    },
    /**
     * Sends a request to the sign-on service. Uses the path `/sso`, because only browsers can resolve the host name of
     * this service.
     */
    sso: (path: string, init?: RequestInit) => send(`${url}/sso${path}`, init),
    form: (path: string, fields: Record<string, string>) =>
      send(`${url}/sso${path}`, { method: 'POST', body: new URLSearchParams(fields) }),
    send,
  };
}
