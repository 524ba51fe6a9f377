import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { DateTime } from '@common/core/date-time';
import { map, Observable } from 'rxjs';

import { CableTestResultEnum } from './cable-test-result-enum';
import { CableTestStateEnum } from './cable-test-state-enum';

export interface CableTestReply {
  id?: string;
  deviceId?: string;
  portNumber?: number;
  createdTime?: number;
  state?: string;
  result?: string;
  distanceToFault?: number;
  minCableLength?: number;
  maxCableLength?: number;
}

/** A test of the cable in one port. Lengths are in metres. */
export class CableTest {
  readonly id: string;
  readonly deviceId: string;
  readonly portNumber?: number;
  readonly createdTime: DateTime;
  readonly state: CableTestStateEnum;
  readonly result?: CableTestResultEnum;
  readonly distanceToFault?: number;
  readonly minCableLength?: number;
  readonly maxCableLength?: number;

  constructor(reply: CableTestReply) {
    this.id = reply.id ?? '';
    this.deviceId = reply.deviceId ?? '';
    this.portNumber = reply.portNumber;
    this.createdTime = new DateTime(reply.createdTime);
    this.state = CableTestStateEnum.fromApiId(reply.state);
    this.result = CableTestResultEnum.fromApiId(reply.result);
    this.distanceToFault = reply.distanceToFault;
    this.minCableLength = reply.minCableLength;
    this.maxCableLength = reply.maxCableLength;
  }

  get isRunning() {
    return this.state === CableTestStateEnum.IN_PROGRESS;
  }
}

/** The current test of a device. A device runs only one test at a time, so a response with several tests is ignored. */
export class CableTestContainer {
  readonly cableTest?: CableTest;

  constructor(body?: { elements?: CableTestReply[] | null } | null) {
    const [test, ...others] = body?.elements ?? [];
    if (test && !others.length) this.cableTest = new CableTest(test);
  }
}

@Injectable()
export class CableTestDatasource extends RestDatasource<CableTestContainer> {
  protected readonly resourcePath = 'cableTest';
  protected readonly objectType = CableTestContainer;
  protected override readonly periodMs = 2_000;

  /** Starts a test. The caller has to tell the user about errors. */
  startCableTest(deviceId: string, portNumber: number): Observable<CableTest> {
    const isDone = ({ cableTest }: CableTestContainer) => !!cableTest?.isRunning && cableTest.portNumber === portNumber;
    return this.create<CableTestReply & { elements?: CableTestReply[] }>(
      { prepareData: () => ({ portNumber }) },
      { subPath: deviceId, processError: () => false, isDone },
    ).pipe(
      map(reply => {
        // the cache still contains the previous test
        this.emptyCache();
        // after a lost response, the reply is the list that `isDone` has checked
        return new CableTestContainer(reply).cableTest ?? new CableTest(reply);
      }),
    );
  }

  getPeriodicallyByDeviceId(deviceId: string) {
    return this.getPeriodicallyNonNull({ subPath: deviceId });
  }
}
