import { startTestCloud } from '../testing';

const SITE = '/api/sites/harbour-hotel';

describe('events', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterEach(() => expect(service.cloud.problems).toEqual([]));
  afterAll(() => service.stop());

  const owner = (method: string, path: string, body?: object) =>
    service.api('owner@demo.example', method, SITE + path, body);

  it('logs the actions of users, with the affected entity', async () => {
    const client = (await owner('GET', '/clientSummary')).body.elements[0];
    await owner('PUT', `/clientDetails/${client.id}`, { kind: 'clientDetails', name: 'Till' });
    await owner('POST', '/clientBlacklist', { kind: 'clientBlacklist', macAddress: client.macAddress });
    await owner('POST', '/clientBlacklist', { kind: 'clientBlacklist', macAddress: 'broken' }).catch(() => undefined);
    const deeds = (await owner('GET', '/events')).body.elements.filter(({ type }: { type: string }) => type === 'user');
    const about = {
      category: 'client',
      state: 'success',
      account: 'owner@demo.example',
      source: { id: client.id, name: 'Till' },
    };
    expect(deeds).toMatchObject([
      { event: 'clientIdentificationChanged', ...about },
      { event: 'clientBlocked', ...about },
    ]);
    expect(service.cloud.problems.splice(0)).toHaveLength(1);
  });

  it('lists connected clients, each once', async () => {
    const { elements } = (await owner('GET', '/events')).body;
    expect(elements.some(({ event }: { event: string }) => event === 'clientConnected')).toBe(true);
    expect(new Set(elements.map(({ id }: { id: string }) => id)).size).toBe(elements.length);
  });
});
