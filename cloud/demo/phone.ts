import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import type { DemoPhone, DemoPhoneEvent } from '@common/wire/demo-phone';

/**
 * The simulated phone. Sends changes of its state, and events such as push notifications, to the application's open
 * pages.
 */
export class Phone {
  state: DemoPhone = initialState();
  private readonly listeners = new Set<ServerResponse>();

  change(change: Partial<DemoPhone>): void {
    this.state = { ...this.state, ...change };
    this.emit({ kind: 'state', phone: this.state });
  }

  reset(): void {
    this.change(initialState());
  }

  emit(event: DemoPhoneEvent): void {
    for (const listener of this.listeners) send(listener, event);
  }

  addListener(response: ServerResponse): void {
    this.listeners.add(response);
    response.on('close', () => this.listeners.delete(response));
    send(response, { kind: 'state', phone: this.state });
  }
}

const send = (response: ServerResponse, event: DemoPhoneEvent) => response.write(`data: ${JSON.stringify(event)}\n\n`);

function initialState(): DemoPhone {
  return {
    platform: 'web',
    osVersion: '15',
    deviceUuid: randomUUID(),
    isOnline: true,
    isPaused: false,
    storeVersion: '',
    pushToken: randomUUID(),
    permissions: { camera: 'prompt', photos: 'prompt', bluetooth: 'prompt', location: 'prompt' },
    isBluetoothOn: true,
    isLocationOn: true,
  };
}
