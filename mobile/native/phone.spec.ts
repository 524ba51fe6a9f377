import { TestBed } from '@angular/core/testing';

import type { DemoPhone, DemoPhoneEvent } from '@common/wire/demo-phone';

import { Phone } from './phone';
import { PhoneApp } from './phone-app';
import { PhoneDevice } from './phone-device';
import { PhoneNetwork } from './phone-network';
import { PhonePush } from './phone-push';

const ANDROID: DemoPhone = {
  platform: 'android',
  osVersion: '14',
  deviceUuid: 'uuid-1',
  isOnline: true,
  isPaused: false,
  storeVersion: '',
  pushToken: 'push-1',
  permissions: { camera: 'prompt', photos: 'prompt', bluetooth: 'prompt', location: 'prompt' },
  isBluetoothOn: true,
  isLocationOn: true,
};

class ControlPage {
  static page?: ControlPage;
  onmessage?: (event: { data: string }) => void;

  constructor() {
    ControlPage.page = this;
  }

  static tell(event: DemoPhoneEvent) {
    this.page!.onmessage!({ data: JSON.stringify(event) });
  }

  close() {
    ControlPage.page = undefined;
  }
}

describe('Phone in a browser', () => {
  beforeEach(() => vi.stubGlobal('EventSource', ControlPage));
  afterEach(() => vi.unstubAllGlobals());

  it('is a plain browser without a control page', async () => {
    const phone = TestBed.inject(Phone);
    await phone.detect();
    expect([phone.isReal, phone.isSimulated]).toEqual([false, false]);
    expect([await TestBed.inject(PhoneApp).getInfo(), await TestBed.inject(PhoneDevice).getFacts()]).toEqual([
      undefined,
      undefined,
    ]);
    expect(await TestBed.inject(PhoneNetwork).hasConnection()).toBe(true);
  });

  it('simulates the phone of the control page', async () => {
    document.head.insertAdjacentHTML(
      'beforeend',
      `<script type="application/json" id="demo-phone">${JSON.stringify(ANDROID)}</script>`,
    );
    await TestBed.inject(Phone).detect();
    expect(await TestBed.inject(PhoneDevice).getFacts()).toEqual({ osVersion: '14', uuid: 'uuid-1' });

    const heard: unknown[] = [];
    const hear = (name: string) => (value: unknown) => heard.push([name, value]);
    for (const name of ['backbutton', 'pause', 'resume']) document.addEventListener(name, () => heard.push(name));
    const subscriptions = [
      TestBed.inject(PhoneApp).isActive.subscribe(hear('active')),
      TestBed.inject(PhoneNetwork).isConnected.subscribe(hear('connected')),
      TestBed.inject(PhonePush).tapped.subscribe(push => heard.push(push.data)),
    ];
    const push = { title: '', body: '', data: { site_id: 's1' } };
    ControlPage.tell({ kind: 'state', phone: ANDROID });
    ControlPage.tell({ kind: 'backButton' });
    ControlPage.tell({ kind: 'push', push: { ...push, isTapped: false } });
    ControlPage.tell({ kind: 'push', push: { ...push, isTapped: true } });
    ControlPage.tell({ kind: 'state', phone: { ...ANDROID, isPaused: true, isOnline: false } });
    ControlPage.tell({ kind: 'state', phone: ANDROID });
    expect(heard).toEqual([
      'backbutton',
      { site_id: 's1' },
      'pause',
      ['active', false],
      ['connected', false],
      'resume',
      ['active', true],
      ['connected', true],
    ]);

    subscriptions.forEach(one => one.unsubscribe());
    expect(ControlPage.page).toBeUndefined();
    document.getElementById('demo-phone')!.remove();
  });
});
