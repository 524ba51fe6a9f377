import { Subject } from 'rxjs';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { PotentialDomainWiredNetworks } from '@common/networks/potential-domain-networks.datasource';
import { SiteList } from '@common/sites/site-list';

import { Domain } from './domain';
import { DomainAddSiteConnectionsForm } from './domain-add-site-connections-form';

describe('DomainAddSiteConnectionsForm', () => {
  const domain = new Domain({ id: 'd', domainName: 'Town', mainSiteId: 'a', connectedSiteIds: ['b'], policies: [] });
  const form = new DomainAddSiteConnectionsForm(
    {
      networkFormatterService: { getFormattedWiredNetworkName: String },
      changes: new Subject(),
    } as unknown as DependenciesService,
    domain,
    new SiteList(),
  );
  form.formGroup = form.createFormGroup();
  const { connectedSite } = form.connectedSiteFormGroup.controls;

  it('starts each attempt to save with the stored domain', () => {
    connectedSite.setValue('c');
    form.getDataToSave();
    connectedSite.setValue('e');
    const saved = form.getDataToSave();
    expect(saved.connectedSiteIds).toEqual(['b', 'e']);
    expect(saved.policies).toHaveLength(1);
    expect([domain.connectedSiteIds, domain.policies]).toEqual([['b'], []]);
  });

  it('reports which site has no available networks', () => {
    form.updateWiredNetworkSelections(
      new PotentialDomainWiredNetworks({
        mainSiteNetworks: [{ id: '1', name: 'Office' }],
        connectedSiteNetworks: [{ id: '2', name: 'Office', overlapsDomainIpSubnets: true }],
      }),
    );
    expect([form.showErrorMainSite, form.showErrorConnectedSite]).toEqual([false, true]);
    expect(form.connectedSiteWiredNetworkItems).toMatchObject([{ disabled: true }]);
  });
});
