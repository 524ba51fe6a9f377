import { TestBed } from '@angular/core/testing';
import { DependenciesService } from '@common/forms/dependencies.service';
import { FormUtils } from '@common/forms/form-utils';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { of, Subject } from 'rxjs';

import { PoliciesDatasource } from '../policies.datasource';
import { PolicyContainer } from '../policy-container';
import { ConfigAdvisorConversation, ExchangeReply } from './config-advisor-conversation';
import { ConfigAdvisorDatasource } from './config-advisor.datasource';
import { ConfigAdvisorService } from './config-advisor.service';

const ports = { protocol: 'tcp', portRangeStart: 22, portRangeEnd: 22 };
const forwarding = {
  isEnabled: true,
  status: 'active',
  action: 'forward',
  policyType: 'portForwarding',
  sourceRuleType: 'internet',
  destinationRuleTypes: ['ipAddress'],
  destinationIpAddress: '192.168.1.9',
  useDestinationProtocolPortRanges: true,
  sourceProtocolPortRange: ports,
  destinationProtocolPortRanges: [ports],
};

describe('ConfigAdvisorService', () => {
  afterEach(() => vi.useRealTimers());

  it('accepts a suggestion once its port is free, and informs the advisor when all suggestions are removed', () => {
    const container = new PolicyContainer();
    const exchanges: ExchangeReply[] = [
      { id: 'first', prompt: 'SSH', suggestion: { policies: [{ ...forwarding, name: 'Earlier' }] } },
      {
        id: 'last',
        prompt: 'SSH twice',
        suggestion: {
          policies: [
            { ...forwarding, name: 'Server' },
            { ...forwarding, name: 'Spare' },
          ],
        },
      },
    ];
    const submitPrompt = vi.fn((_prompt: object) =>
      of(new ConfigAdvisorConversation({ exchanges }, container.policiesCommon)),
    );
    const useFactory = () => ({
      translateService: TestBed.inject(TranslateService),
      formUtils: new FormUtils(TestBed.inject(TranslateService)),
      logger: console,
    });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        ConfigAdvisorService,
        { provide: DependenciesService, useFactory },
        { provide: ConfigAdvisorDatasource, useValue: { submitPrompt } },
        { provide: PoliciesDatasource, useValue: { getOnceRecent: () => of(container) } },
      ],
    });
    const service = TestBed.inject(ConfigAdvisorService);
    service.getSuggestion('SSH twice');
    const exchange = service.activeExchange!;
    const [server, spare] = exchange.suggestion.policies;
    expect(service.canAccept(exchange)).toBe(false);
    service.removePolicySuggestion(server);
    expect(service.canAccept(exchange)).toBe(true);
    service.removePolicySuggestion(spare);
    expect([service.activeExchange, service.canAccept(exchange)]).toEqual([exchange, false]);
    service.getSuggestion('Something else');
    expect(submitPrompt.mock.lastCall![0]).toMatchObject({ suggestion: { policies: [], isEdited: true } });
  });

  it('reports a long wait 10 seconds after the latest response', () => {
    vi.useFakeTimers();
    const responses = new Subject<ConfigAdvisorConversation>();
    TestBed.configureTestingModule({
      providers: [
        ConfigAdvisorService,
        { provide: DependenciesService, useValue: {} },
        {
          provide: ConfigAdvisorDatasource,
          useValue: { submitPrompt: () => responses, pollWithoutCache: () => responses },
        },
        { provide: PoliciesDatasource, useValue: { getOnceRecent: () => of(new PolicyContainer()) } },
      ],
    });
    const service = TestBed.inject(ConfigAdvisorService);
    const isReportedAfter = (ms: number) => {
      vi.advanceTimersByTime(ms);
      return service.isStillProcessing();
    };
    service.getSuggestion('No games');
    expect(isReportedAfter(9_000)).toBe(false);
    responses.next(new ConfigAdvisorConversation({ isProcessing: true }));
    expect([isReportedAfter(9_000), isReportedAfter(1_000)]).toEqual([false, true]);
  });
});
