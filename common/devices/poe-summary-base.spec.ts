import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { DeviceStack } from './device-stack';
import { InventoryDevice } from './inventory-device';
import { PoeSummaryBase } from './poe-summary-base';

@Component({ template: '' })
class PoeSummary extends PoeSummaryBase {}

describe('PoeSummaryBase', () => {
  const reply = { id: 'd', poePseNominalPowerInWatts: 370, poePseConsumedPowerInMilliWatts: 15_400 };
  const alert = (type: string, deviceId = 'd') => ({
    id: 'a',
    type,
    severity: 'minor',
    alertTypeProperties: { devices: [{ deviceId }] },
  });
  const FINE = ['qv-poe', '370 W', 'qv-poe', '15.4 W'];
  const FAULT = ['qv-alert poe-fault', '0 W', 'qv-alert poe-fault', '0 W'];
  const DENIED = ['qv-poe', '370 W', 'qv-alert poe-warning', '15.4 W'];

  it.each([
    ['no alert', undefined, undefined, FINE],
    ['a fault', alert('poePseFault'), undefined, FAULT],
    ['too little power', alert('poePsePortDenied'), undefined, DENIED],
    ['a fault reported by the stack', undefined, alert('stackMemberPoePseFault'), FAULT],
    ['too little power reported by the stack', undefined, alert('stackMembersPoePsePortDenied'), DENIED],
    ['a fault of another member', undefined, alert('stackMemberPoePseFault', 'other'), FINE],
  ])('shows the power of a switch with %s', (_, own, ofStack, expected) => {
    const fixture = TestBed.createComponent(PoeSummary);
    const device = { ...reply, activeAlerts: own ? [own] : [] };
    fixture.componentRef.setInput('device', new InventoryDevice(device));
    fixture.componentRef.setInput(
      'deviceStack',
      new DeviceStack({
        id: 's',
        deviceStackMembers: [{ deviceId: 'd', device }],
        activeAlerts: ofStack ? [ofStack] : [],
      }),
    );
    fixture.detectChanges();
    const { poeTotalIcon, poeTotalPower, poeConsumedIcon, poeConsumedPower } = fixture.componentInstance;
    expect([poeTotalIcon, poeTotalPower, poeConsumedIcon, poeConsumedPower]).toEqual(expected);
  });
});
