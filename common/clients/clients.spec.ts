import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { EthernetSpeedEnum } from '@common/ports/ethernet-speed-enum';

import { BlockedClient, BlockedClientList } from './blocked-client';
import { ClientDetails, ClientDetailsReply } from './client-details';
import { ClientDetailsDatasource } from './client-details.datasource';
import { ClientList } from './client-list';
import { ClientListEntry } from './client-list-entry';
import { OperatingSystemEnum } from './operating-system-enum';

const OFFICE = {
  networkId: 'o',
  networkName: 'Office',
  ipAddress: '10.0.0.5',
  hostName: 'till',
  canReserveIpAddress: true,
};
const GUESTS = { networkId: 'g', networkName: 'Guests', ipAddress: '10.1.0.5' };
const TILL: ClientDetailsReply = {
  id: 'till',
  clientType: 'wired',
  stateDurationInSeconds: 90,
  connectedToPorts: [
    {
      portNumber: 0,
      portSpeed: 'mbps100',
      isPoweredByPort: true,
      connectionDurationInSeconds: 0,
      accessedWiredNetworks: [OFFICE, GUESTS],
    },
    { portNumber: 7, portSpeed: 'mbps1000', accessedWiredNetworks: [] },
  ],
};

describe('clients', () => {
  it('accept a response without data', () => {
    for (const client of [new ClientListEntry({}), new ClientDetails({})]) {
      expect(client).toMatchObject({
        name: '',
        isWireless: true,
        isOnline: true,
        os: OperatingSystemEnum.UNKNOWN,
        topApplicationCategory: ApplicationCategoryEnum.UNKNOWN,
      });
      expect([client.networkName, client.getMostSevereAlert(), client.isPowerCyclingAvailable]).toEqual([
        undefined,
        undefined,
        false,
      ]);
    }
    const unknownClient = { clientType: 'quantum', macAddress: 'ab:cd', name: null };
    expect([
      new ClientListEntry(unknownClient).type,
      new ClientDetails(unknownClient).type,
      new ClientDetails(unknownClient).name,
    ]).toEqual([undefined, undefined, 'AB:CD']);
  });

  it('have one connection for each network on each port', () => {
    const till = new ClientDetails(TILL);
    expect(till.clientConnections).toMatchObject([
      {
        portNumber: 0,
        networkName: 'Office',
        networkIpAddress: '10.0.0.5',
        hostname: 'till',
        canReserveIpAddress: true,
      },
      { portNumber: 0, networkName: 'Guests', networkIpAddress: '10.1.0.5', hostname: '', canReserveIpAddress: false },
      { portNumber: 7, networkName: undefined },
    ]);
    expect(till.clientConnections.map(({ duration }) => duration?.getDurationInSecond())).toEqual([90, 90, 90]);
    expect(till).toMatchObject({
      ipAddress: '10.0.0.5',
      networkName: 'Office, Guests',
      portSpeed: EthernetSpeedEnum.MBPS1000,
      portNumber: 0,
      isPowerCyclingAvailable: true,
    });
    expect(new ClientDetails({ ...TILL, ipAddress: '10.9.9.9' }).ipAddress).toBe('10.9.9.9');

    const entry = new ClientListEntry(TILL as object);
    expect(entry).toMatchObject({
      ipAddress: '10.0.0.5',
      networkName: 'Office, Guests',
      networkIds: ['o', 'g'],
      portNumber: 0,
      isPoweredByPort: true,
      topApplicationCategory: ApplicationCategoryEnum.WIRED,
    });
    expect([entry].filter(ClientListEntry.connectedToNetwork('g'))).toEqual([entry]);
  });

  it.each([
    [false, 'Lobby, Cable'],
    [true, 'Lobby'],
  ])('name the underlying wired network unless it is the default one (%s)', (isDefaultWiredNetwork, names) => {
    const reply = {
      wirelessNetworkName: 'Lobby',
      wirelessNetworkId: 'l',
      wiredNetworkName: 'Cable',
      wiredNetworkId: 'c',
      isDefaultWiredNetwork,
    };
    expect([new ClientListEntry(reply).networkName, new ClientDetails(reply).networkName]).toEqual([names, names]);
  });

  it.each([
    ['wpa2', '802.1x', 'wpa2-8021x'],
    ['wpa2', 'captive-portal', 'wpa2-psk'],
    ['wpa3', 'psk', 'wpa3-psk'],
    ['owe', '802.1x', 'owe'],
    ['open', 'none', 'open'],
    ['wpa3', 'retina', undefined],
  ])('have a label for the security %s with %s', (wirelessSecurity, authenticationType, label) => {
    const [connection] = new ClientDetails({ wirelessSecurity, authenticationType }).clientConnections;
    expect(connection.wirelessSecurityLabelKey?.split('.').at(-1)).toBe(label);
  });

  it('sort their application usage', () => {
    const usage = (applicationCategory: string, downstreamDataTransferredInBytes?: number) => ({
      applicationCategory,
      downstreamDataTransferredInBytes,
    });
    const client = new ClientDetails({
      downstreamDataTransferredInBytes: 300,
      upstreamDataTransferredInBytes: 100,
      applicationCategoryUsage: [usage('web'), usage('gaming', 100), usage('dreaming', 300)],
    });
    expect(client.applicationUsageSortedList.map(one => [one.getApplicationCategory(), one.getUsagePercent()])).toEqual(
      [
        [ApplicationCategoryEnum.UNKNOWN, 75],
        [ApplicationCategoryEnum.GAMING, 25],
        [ApplicationCategoryEnum.WEB, 0],
      ],
    );
  });

  it.each([
    [{ isVoiceDevice: true, wiredClientType: 'infrastructure', clientType: 'wired' }, 'qv-phone'],
    [{ wiredClientType: 'infrastructure', clientType: 'wired' }, 'qv-device-switch'],
    [{ wiredClientType: 'infrastructure', clientType: 'wired', isWatchlisted: true }, 'qv-client-watchlist'],
    [{ wiredClientType: 'infrastructure' }, 'qv-client'],
  ])('have the icon of their type (%#)', (reply, icon) => {
    expect(new ClientDetails(reply).getClientTypeIcon()).toBe(icon);
  });

  it('send an empty name to restore the default one', () => {
    const client = new ClientDetails({ name: 'Till', defaultName: 'till-7' });
    expect(client.prepareData()).toEqual({ kind: 'clientDetails', name: 'Till' });
    client.name = 'till-7';
    expect(client.prepareData().name).toBe('');
  });
});

describe('client lists', () => {
  const entry = (name: string, health?: string, status?: string, isWatchlisted = false) => ({
    id: name,
    name,
    health,
    status,
    isWatchlisted,
  });

  it('are sorted by health, and contain offline clients only if they are on the watch list', () => {
    const list = new ClientList({
      elements: [
        entry('pc 10', 'good'),
        entry('PC 2', 'good'),
        entry('tv'),
        entry('cam', 'poor'),
        entry('away', 'none', 'down', true),
        entry('gone', 'none', 'down'),
      ],
    });
    expect(list.getSortedClientList().map(({ id }) => id)).toEqual(['cam', 'PC 2', 'pc 10', 'tv']);
    expect(list.getSortedClientsWatchlisted().map(({ id }) => id)).toEqual(['away']);
    expect([list.canAddWatchlistClient(2), list.canAddWatchlistClient(1), list.canAddWatchlistClient()]).toEqual([
      true,
      false,
      false,
    ]);
    expect(list.getEntity('gone')?.isOnline).toBe(false);
  });

  it('show the MAC address of a blocked client without a name', () => {
    const list = new BlockedClientList({
      elements: [
        { id: '1', name: 'Phone' },
        { id: '2', name: null, macAddress: '0a:bc' },
      ],
    });
    expect(list.sortedBlacklistedClient().map(({ name }) => name)).toEqual(['0A:BC', 'Phone']);
    expect(new BlockedClient({ macAddress: '0A:BC' }).prepareData()).toEqual({
      kind: 'clientBlacklist',
      macAddress: '0a:bc',
    });
  });
});

describe('ClientDetailsDatasource', () => {
  it('returns null if the client cannot be loaded, and changes the watch list', () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    const http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
    const datasource = TestBed.inject(ClientDetailsDatasource);
    const results: unknown[] = [];
    const keep = (result: unknown) => results.push(result instanceof ClientDetails ? result.id : result);

    datasource.getClientDetailsWithNull('a').subscribe(keep);
    http.expectOne('/api/sites/1/clientDetails/a').flush({ id: 'a' });
    datasource.getClientDetailsWithNull('b').subscribe(keep);
    http.expectOne('/api/sites/1/clientDetails/b').flush('', { status: 404, statusText: 'Not Found' });
    datasource.addClientToWatchlist('a').subscribe(keep);
    const request = http.expectOne('/api/sites/1/clientDetails/a?action=addToWatchlist');
    expect(request.request.body).toEqual({ id: 'a' });
    request.flush({ id: 'a' });
    datasource.removeClientFromWatchlist('a').subscribe(keep);
    http.expectOne('/api/sites/1/clientDetails/a?action=removeFromWatchlist').flush(null);
    expect(results).toEqual(['a', null, 'a', null]);
  });
});
