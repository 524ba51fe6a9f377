import { startTestCloud } from '../testing';
import { once } from 'node:events';
import { type IncomingMessage, request } from 'node:http';

describe('REST interface', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterAll(() => service.stop());

  it('refuses requests without permission and invalid bodies', async () => {
    const location = { configuredLocation: { address: 'Pier 1', latitude: '1.5', longitude: '2.5' } };
    const put = async (email: string, site: string, body: object) =>
      (await service.api(email, 'PUT', `/api/sites/${site}`, body)).status;
    expect(await put('viewer@demo.example', 'harbour-hotel', location)).toBe(403);
    expect(await put('solo@demo.example', 'harbour-hotel', location)).toBe(404);
    expect(await put('owner@demo.example', 'harbour-hotel', { configuredLocation: 'Pier 1' })).toBe(400);
    expect((await service.send(`${service.url}/api/sites`)).status).toBe(401);
    expect(await put('owner@demo.example', 'harbour-hotel', location)).toBe(200);
    const { elements } = (await service.api('viewer@demo.example', 'GET', '/api/sites')).body;
    expect(elements.find((site: { id: string }) => site.id === 'harbour-hotel')).toMatchObject(location);
  });

  it('reports requests that the application should never send', async () => {
    await service.api('owner@demo.example', 'GET', '/api/unheard-of?secret=1');
    await service.api('owner@demo.example', 'PUT', '/api/users', { themingMode: 'loud' });
    await service.api('owner@demo.example', 'POST', '/api/users/tour?action=unheardOf', {});
    expect(service.cloud.problems.map(({ path }) => path)).toEqual([
      '/api/unheard-of',
      '/api/users',
      '/api/users/tour',
    ]);
  });

  it('changes only those account settings that the user may change', async () => {
    await service.api('owner@demo.example', 'PUT', '/api/users', {
      themingMode: 'dark',
      email: 'viewer@demo.example',
      yorbId: 'mine',
    });
    expect((await service.api('owner@demo.example', 'GET', '/api/users')).body).toMatchObject({
      email: 'owner@demo.example',
      themingMode: 'dark',
    });
    expect(service.cloud.model.accounts.find('owner@demo.example')!.yorbId).toBeUndefined();
  });

  it('responds to preflight requests', async () => {
    const reply = await fetch(`${service.url}/api/sites`, { method: 'OPTIONS' });
    expect(reply.status).toBe(204);
    expect(reply.headers.get('Access-Control-Allow-Origin')).toBe('*');
    expect(reply.headers.get('Cache-Control')).toBe('no-store');
    expect(reply.headers.get('Access-Control-Allow-Headers')).toContain('X-CVN-API-VERSION');
  });

  it.each([
    ['/demo/reset', {}, 200],
    ['/demo/reset', { Origin: 'capacitor://localhost' }, 200],
    ['/demo/reset', { Origin: 'https://elsewhere.example' }, 403],
    ['/%64emo/reset/', { Origin: 'https://elsewhere.example' }, 403],
    ['/demo/reset', { Origin: 'null' }, 403],
    ['/demo/reset', { Host: 'elsewhere.example' }, 403],
  ])('refuses requests of other web pages to the control page: %s %j', async (path, headers, status) => {
    const sent = request(service.url + path, { method: 'POST', headers });
    sent.end();
    const [reply] = (await once(sent, 'response')) as [IncomingMessage];
    reply.resume();
    expect(reply.statusCode).toBe(status);
  });

  it('processes a request whose response gets lost', async () => {
    const watch = () =>
      service
        .api(
          'owner@demo.example',
          'POST',
          '/api/sites/harbour-hotel/inventory/harbour-hotel-lobby?action=activateLocatorLED',
          { id: 'harbour-hotel-lobby' },
        )
        .catch(() => 'lost');
    service.cloud.faults.list = [{ kind: 'lostResponse', path: 'inventory', times: 1 }];
    expect(await watch()).toBe('lost');
    expect(
      service.cloud.model.sites.all
        .flatMap(site => site.network.devices)
        .find(({ id }) => id === 'harbour-hotel-lobby')!.locatorTime,
    ).toBeDefined();
  });

  it('applies faults as often as they are set to', async () => {
    const read = () =>
      service.api('owner@demo.example', 'GET', '/api/sites').then(
        ({ status }) => status,
        () => 'lost',
      );
    service.cloud.faults.list = [{ kind: 'failing', path: '/api/sites', status: 502, times: 1 }];
    expect([await read(), await read()]).toEqual([502, 200]);
    service.cloud.faults.list = [{ kind: 'lost', path: 'sites' }];
    expect(await read()).toBe('lost');
    service.cloud.faults.list = [];
    service.cloud.phone.change({ isOnline: false });
    expect(await read()).toBe('lost');
    service.cloud.phone.change({ isOnline: true });
    service.cloud.faults.outage = {};
    expect(await read()).toBe(503);
    expect((await service.send(`${service.url}/health`)).body.status).not.toBe('ok');
  });
});
