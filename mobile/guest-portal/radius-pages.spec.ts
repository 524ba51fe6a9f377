import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import type { RadiusSettingsReply } from '@common/guest-portal/radius-settings-base';
import { ReservedIpSubnets } from '@common/networks/reserved-ip-subnets';
import { ReservedIpSubnetsDatasource } from '@common/networks/reserved-ip-subnets.datasource';
import { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import { provideIonicAngular } from '@ionic/angular/provide';
import { PortManagementService } from '@mobile/site/port-management.service';
import { SHARED_SERVICES_OVERRIDE } from '@mobile/site/shared-by-pages';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, Observable, of, throwError } from 'rxjs';

import { AuthenticationServersPage } from './authentication-servers/authentication-servers.page';
import { NasIpPage } from './nas-ip/nas-ip.page';

const SERVER = {
  serverHost: '10.0.0.7',
  sharedSecret: 's3cret',
  timeout: 5,
  retryCount: 3,
  authPort: 1812,
  accountingPort: 1813,
};
const SUBNETS = new ReservedIpSubnets({ managementIpSubnets: [{ network: '192.168.10.1', netmask: '255.255.255.0' }] });

describe('Pages of the RADIUS settings', () => {
  let settings: PortAccessControlSettings;

  function open<P>(
    page: new () => P,
    reply: RadiusSettingsReply,
    { mayUpdate = true, subnets = of({ reservedIpSubnets: SUBNETS }) as Observable<unknown> } = {},
  ) {
    settings = new PortAccessControlSettings(reply);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        provideRouter([]),
        provideTranslateService(),
        PortManagementService,
        { provide: SHARED_SERVICES_OVERRIDE, useFactory: () => inject(Injector) },
        { provide: CapabilitiesService, useValue: { isNasIpAddressAssignmentSupported: true } },
        { provide: CombinedAlertDatasource, useValue: { getPeriodicallyNonNull: () => NEVER } },
        { provide: PermissionsService, useValue: { has: () => mayUpdate } },
        { provide: ReservedIpSubnetsDatasource, useValue: { getOnce: () => subnets } },
      ],
    });
    TestBed.inject(PortManagementService).setPortAccessControlSettings(settings);
    const fixture = TestBed.createComponent(page);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    const fields = () => [...element.querySelectorAll('ion-input')];
    return {
      fields,
      isClosable: () => !!element.querySelector('[data-testid=header-close-button]'),
      type(place: number, text: string) {
        const input = document.createElement('input');
        input.value = text;
        fields()[place].append(input);
        input.dispatchEvent(new Event('input', { bubbles: true }));
        input.remove();
        fixture.detectChanges();
      },
      choose(place: number) {
        element
          .querySelector('ion-radio-group')!
          .dispatchEvent(new CustomEvent('ionChange', { detail: { value: place } }));
        fixture.detectChanges();
      },
    };
  }

  it('write valid settings into the copy, and restore the old ones while the form is invalid', () => {
    const { isClosable, type } = open(AuthenticationServersPage, { radiusServerPrimary: SERVER });
    type(0, '10.0.0.8');
    expect([settings.radiusServerPrimary?.serverHost, isClosable()]).toEqual(['10.0.0.8', false]);
    type(2, '31');
    expect([settings.radiusServerPrimary?.serverHost, isClosable()]).toEqual([SERVER.serverHost, true]);
  });

  it('mark missing values immediately', () => {
    const { fields, isClosable } = open(AuthenticationServersPage, {});
    expect([isClosable(), ...fields().map(field => field.classList.contains('ion-invalid'))]).toEqual([
      true,
      true,
      true,
      false,
      false,
      false,
    ]);
  });

  it('are read-only without the permission to change networks', () => {
    const { fields } = open(AuthenticationServersPage, { radiusServerPrimary: SERVER }, { mayUpdate: false });
    expect(fields().every(field => field.readonly)).toBe(true);
  });

  it.each([
    ['192.168.10.1', 'network-validators.radius-nas-ip-error.already-used'],
    ['10.9.9.9', 'network-validators.radius-nas-ip-error.management-ip-subnet'],
    ['192.168.10.77', ''],
  ])('validate %s as the common source address: %s', (address, error) => {
    const { choose, fields, isClosable, type } = open(NasIpPage, {});
    choose(1);
    expect([isClosable(), fields()[0].classList.contains('ion-invalid')]).toEqual([true, true]);
    type(0, address);
    expect([settings.radiusNasIpSettings.nasIpAddress, isClosable()]).toEqual([error ? null : address, !!error]);
    expect(fields()).toHaveLength(1);
    choose(0);
    expect([settings.radiusNasIpSettings, isClosable()]).toEqual([
      { useNasIpAddress: false, nasIpAddress: address },
      false,
    ]);
  });

  it('validate the address even if the reserved subnets could not be loaded', () => {
    const { choose, isClosable, type } = open(NasIpPage, {}, { subnets: throwError(() => new Error('lost')) });
    choose(1);
    type(0, '10.0.0');
    expect(isClosable()).toBe(true);
    type(0, '10.0.0.9');
    expect([settings.radiusNasIpSettings.useNasIpAddress, isClosable()]).toEqual([true, false]);
  });
});
