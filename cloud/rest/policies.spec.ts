import { readFileSync } from 'node:fs';
import { startTestCloud } from '../testing';

const OWNER = 'owner@demo.example';

describe('policies', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterAll(() => service.stop());

  const owner = async (method: string, path: string, body?: object) =>
    (await service.api(OWNER, method, `/api/${path}`, body)).body;

  it('are in effect, and shown at the networks and application categories that they apply to', async () => {
    const site = service.cloud.model.sites.find('harbour-hotel')!;
    const networkOf = async (name: string) =>
      (await owner('GET', 'sites/harbour-hotel/networksSummary')).elements.find(
        ({ networkName }: { networkName: string }) => networkName === name,
      );
    const staff = await networkOf('Harbour Staff');
    expect(
      staff.applicationCategoriesEffectivePolicies.map(
        ({ effectivePolicy }: { effectivePolicy: { policy: { id: string } } }) => effectivePolicy.policy.id,
      ),
    ).toEqual(['policy-streaming', 'policy-streaming']);
    expect([staff.networkActivationEffectivePolicy.effectivePolicy, staff.wirelessClientsCount > 0]).toEqual([
      undefined,
      true,
    ]);

    const { policies } = await owner('GET', 'sites/harbour-hotel/policies');
    const off = {
      name: 'Off',
      isEnabled: true,
      action: 'deactivate',
      sourceRuleType: 'network',
      networksSelection: { selection: 'specific', specificEntityIds: [staff.id] },
    };
    await owner('PUT', 'sites/harbour-hotel/policies', { policies: [off, ...policies] });
    expect(await networkOf('Harbour Staff')).toMatchObject({
      wirelessClientsCount: 0,
      networkActivationEffectivePolicy: {
        effectivePolicy: { policy: { name: 'Off', displayedPriority: 1 }, schedule: { activeSchedule: 'none' } },
      },
    });
    expect(site.network.policies[0].policyType).toBe('network');
  });

  it.each([
    [
      'normal',
      'No games for Harbour Guest',
      {
        suggestion: {
          policies: [
            { action: 'block', applicationCategories: ['gaming'], networksSelection: { selection: 'specific' } },
          ],
        },
      },
    ],
    [
      'normal',
      'Forward SSH to IP 192.168.1.100',
      {
        suggestion: {
          policies: [
            {
              action: 'forward',
              destinationIpAddress: '192.168.1.100',
              sourceProtocolPortRange: { portRangeStart: 22 },
            },
          ],
        },
      },
    ],
    [
      'normal',
      'Close Harbour Guest at night',
      { suggestion: { policies: [{ action: 'deactivate', scheduleId: 'night' }] } },
    ],
    [
      'normal',
      'No social networks for the Harbour Staff Wi-Fi',
      {
        suggestion: {
          policies: [
            {
              action: 'block',
              applicationCategories: ['social-network'],
              networksSelection: { specificEntityIds: ['harbour-hotel-wifi-harbour-staff'] },
            },
          ],
        },
      },
    ],
    ['normal', 'Open the guest Wi-Fi at 7 am', { message: expect.stringContaining('“7 am”') }],
    ['normal', 'Hello', { message: expect.stringContaining('What should be allowed') }],
    ['filtered', 'No games', { error: 'invalidPrompt' }],
  ] as const)('are suggested, %s: %s', async (advisorMode, prompt, answer) => {
    Object.assign(service.cloud.settings, { advisorMode, advisorSeconds: 0 });
    const { exchanges, isProcessing } = await owner('POST', 'sites/harbour-hotel/configAdvisor', {
      prompt,
      isNewConversation: true,
    });
    expect([isProcessing, exchanges]).toMatchObject([false, [{ prompt, ...answer }]]);
    service.cloud.settings.advisorSeconds = 60;
    const next = await owner('POST', 'sites/harbour-hotel/configAdvisor', {
      prompt: 'And films',
      isNewConversation: false,
    });
    expect([next.isProcessing, next.exchanges.length, Object.keys(next.exchanges[1])]).toEqual([
      true,
      2,
      ['id', 'prompt'],
    ]);
  });

  it('are suggested for clients that the prompt mentions', async () => {
    Object.assign(service.cloud.settings, { advisorMode: 'normal', advisorSeconds: 0 });
    const ask = async (prompt: string, isNewConversation = true) => {
      const { exchanges } = await owner('POST', 'sites/harbour-hotel/configAdvisor', { prompt, isNewConversation });
      return exchanges.at(-1);
    };
    const { network } = service.cloud.model.sites.find('harbour-hotel')!;
    const clientOf = (id: string) => network.client(`harbour-hotel-client-${id}`)!;
    const [ipad, camera] = ['ipad-family-roth', 'camera-entrance'].map(clientOf);

    expect(await ask('Block iPad family Roth from 9 pm to 7 am')).toMatchObject({
      message: expect.stringContaining('“9 pm”'),
    });
    const clientsSelection = { selection: 'specific', specificMacAddresses: [ipad.macAddress] };
    expect(await ask('Night', false)).toMatchObject({
      suggestion: { policies: [{ action: 'block', clientsSelection, scheduleId: 'night' }] },
    });
    expect(await ask('Forward port 8443 to Camera entrance')).toMatchObject({
      suggestion: { policies: [{ action: 'forward', destinationIpAddress: camera.ipAddress }] },
    });
    expect(await ask('Block iPad family Roth from accessing Camera entrance')).toMatchObject({
      suggestion: {
        policies: [{ action: 'block', clientsSelection, destinationIpSubnets: [{ network: camera.ipAddress }] }],
      },
    });
  });

  it.each([
    'Allow the tablet at reception to use video streaming',
    'Block games except for Harbour Staff',
    'Block games on iPad family Roth',
    'Block games at night and on Mondays',
    'Block games after night',
    'Block the Wi-Fi',
    'Disable all clients',
    'Restrict guests to only access games',
    'Allow Harbour Guest to access Camera entrance',
    'Close Camera entrance',
    'Forward SSH to Booking server at night',
    'Sperre Spiele für alle',
  ])("aren't suggested if they can't do exactly what the prompt says: %s", async prompt => {
    Object.assign(service.cloud.settings, { advisorMode: 'normal', advisorSeconds: 0 });
    const { exchanges } = await owner('POST', 'sites/harbour-hotel/configAdvisor', { prompt, isNewConversation: true });
    const message = expect.stringContaining('This demonstration only understands');
    expect(exchanges).toEqual([{ id: expect.anything(), prompt, message }]);
  });

  it('are suggested for the prompts that the application offers', async () => {
    Object.assign(service.cloud.settings, { advisorMode: 'normal', advisorSeconds: 0 });
    const { policies: texts } = JSON.parse(readFileSync('assets/i18n/policies/en.json', 'utf8'));
    const policies = [];
    for (const prompt of texts['create-as-conversation']['suggested-prompts']) {
      const body = { prompt, isNewConversation: true };
      const { exchanges } = await owner('POST', 'sites/market-street/configAdvisor', body);
      policies.push(...exchanges[0].suggestion.policies);
    }
    expect(policies).toMatchObject([
      { action: 'block', networksSelection: { selection: 'all' } },
      { action: 'forward', destinationIpAddress: '192.168.1.100' },
      { action: 'restrict', networksSelection: { specificEntityIds: ['market-street-wifi-market-street-free'] } },
      { action: 'allow', destinationProtocolPortRanges: [{ portRangeStart: 443 }] },
      { action: 'allow', clientsSelection: { specificMacAddresses: ['aa:bb:cc:dd:ee:ff'] } },
      { action: 'activate', networksSelection: { selection: 'all' } },
    ]);
  });

  it('are suggested for the examples that the advisor gives, even without schedules, guests and wireless networks', async () => {
    Object.assign(service.cloud.settings, { advisorMode: 'normal', advisorSeconds: 0 });
    Object.assign(service.cloud.model.sites.find('market-street')!.network, { schedules: [], wireless: [] });
    const ask = async (prompt: string) =>
      (await owner('POST', 'sites/market-street/configAdvisor', { prompt, isNewConversation: true })).exchanges[0];
    const examples = (await ask('Hello')).message.match(/(?<=• ).+/g);
    const actions = [];
    for (const example of examples) actions.push((await ask(example)).suggestion?.policies[0].action);
    expect(actions).toEqual(['block', 'allow', 'restrict', 'deactivate', 'forward']);
  });

  it('are suggested once the user has answered a question about the time', async () => {
    Object.assign(service.cloud.settings, { advisorMode: 'normal', advisorSeconds: 0 });
    const ask = (prompt: string, isNewConversation: boolean) =>
      owner('POST', 'sites/harbour-hotel/configAdvisor', { prompt, isNewConversation });
    await ask('Close the guest Wi-Fi after 10 pm', true);
    const { exchanges } = await ask('At night', false);
    expect(exchanges).toMatchObject([
      { message: expect.stringContaining('“Night”') },
      { suggestion: { policies: [{ name: 'Close the guest Wi-Fi', action: 'deactivate', scheduleId: 'night' }] } },
    ]);
  });
});
