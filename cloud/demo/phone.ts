import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import type { DemoPhone, DemoPhoneEvent } from '@common/wire/demo-phone';

/** The state of the phone that a browser plays, and the open pages that receive its changes. */
export class Phone {
  state: DemoPhone = firstState();
  private readonly followers = new Set<ServerResponse>();

  change(change: Partial<DemoPhone>): void {
    this.state = { ...this.state, ...change };
    this.tell({ kind: 'state', phone: this.state });
  }

  reset(): void {
    this.change(firstState());
  }

  tell(event: DemoPhoneEvent): void {
    for (const follower of this.followers) send(follower, event);
  }

  follow(response: ServerResponse): void {
    this.followers.add(response);
    response.on('close', () => this.followers.delete(response));
    send(response, { kind: 'state', phone: this.state });
  }
}

const send = (response: ServerResponse, event: DemoPhoneEvent) => response.write(`data: ${JSON.stringify(event)}\n\n`);

function firstState(): DemoPhone {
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
