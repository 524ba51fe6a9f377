import { readFileSync } from 'node:fs';
import type { FastifyInstance } from 'fastify';
import Type from 'typebox';
import type { DemoPhone } from '@common/wire/demo-phone';
import { validate, oneOf } from '../validation';
import { ADVISOR_MODES } from '../model/network/advisor';
import type { Cloud } from '../cloud';
import { DEMONSTRATION_ACCOUNTS, DEMONSTRATION_PASSWORD } from '../model/demonstration';
import { nowInSeconds } from '../model/alerts';
import { skipToUpdate } from '../model/maintenance';
import { setUnplugged, setWanUnplugged } from '../model/network/changes';
import { nameOf } from '../model/network/device';
import { Snapshot } from '../model/network/snapshot';
import type { Site } from '../model/sites';
import { notFound } from '../http-error';
import { openStream } from './event-stream';
import { Fault, Outage, OUTAGE } from './faults';
import { nearbyDevices } from './nearby';

const Permission = oneOf(['granted', 'prompt', 'refused']);
const PhoneChange = Type.Partial(
  Type.Object({
    platform: oneOf(['web', 'android', 'ios']),
    osVersion: Type.String(),
    deviceUuid: Type.String(),
    isOnline: Type.Boolean(),
    isPaused: Type.Boolean(),
    storeVersion: Type.String(),
    pushToken: Type.String(),
    permissions: Type.Object({ camera: Permission, photos: Permission, bluetooth: Permission, location: Permission }),
    isBluetoothOn: Type.Boolean(),
    isLocationOn: Type.Boolean(),
  } satisfies Record<keyof DemoPhone, unknown>),
);
const Push = Type.Object({
  title: Type.String(),
  body: Type.String(),
  data: Type.Record(Type.String(), Type.String()),
  isTapped: Type.Boolean(),
});
const Settings = Type.Partial(
  Type.Object({
    accessTokenSeconds: Type.Integer({ minimum: 1 }),
    isApplicationSupported: Type.Boolean(),
    isSiteCompatible: Type.Boolean(),
    isSparse: Type.Boolean(),
    advisorMode: oneOf(ADVISOR_MODES),
    advisorSeconds: Type.Integer({ minimum: 0 }),
  }),
);
const NetworkChange = Type.Partial(Type.Object({ isFrozen: Type.Boolean(), isUpdateFailing: Type.Boolean() }));
const PlugChange = Type.Object({ isUnplugged: Type.Boolean() });

/** Serves the control page (`/demo`) and its JSON endpoints, which the end-to-end tests use as well. */
export function controlPage(app: FastifyInstance, cloud: Cloud): void {
  app.get('/demo', (_, reply) =>
    reply.type('text/html').send(readFileSync(new URL('./control-page.html', import.meta.url), 'utf8')),
  );

  app.get('/demo/state', () => ({
    password: DEMONSTRATION_PASSWORD,
    accounts: DEMONSTRATION_ACCOUNTS.map(({ email, about }) => ({ email, about, code: codeOf(email) })),
    sites: cloud.model.sites.all.map(site => ({
      id: site.id,
      name: site.name,
      alerts: site.alerts.map(({ id, type }) => ({ id, type })),
      devices: devicesOf(site),
      wans: wansOf(site),
    })),
    newDevices: cloud.model.nearby.devices
      .filter(device => !cloud.model.nearby.ignoredReasons.has(device))
      .map(({ model, serialNumber }) => ({ model, serialNumber })),
    takeovers: [...cloud.model.takeovers].map(([email, { alert }]) => ({ email, alertId: alert.id })),
    network: { isFrozen: cloud.model.isFrozen, isUpdateFailing: cloud.model.isUpdateFailing },
    outbox: cloud.outbox.mails,
    faults: cloud.faults.list,
    outage: cloud.faults.outage,
    phone: cloud.phone.state,
    settings: {
      accessTokenSeconds: cloud.settings.accessTokenSeconds,
      isApplicationSupported: cloud.settings.isApplicationSupported,
      isSiteCompatible: cloud.settings.isSiteCompatible,
      isSparse: cloud.settings.isSparse,
      advisorMode: cloud.settings.advisorMode,
      advisorSeconds: cloud.settings.advisorSeconds,
    },
    problems: cloud.problems,
  }));

  app.post('/demo/reset', () => {
    cloud.reset();
    return {};
  });

  app.put('/demo/faults', request => {
    cloud.faults.list = validate(Type.Array(Fault), request.body);
    return {};
  });

  app.put('/demo/outage', request => {
    cloud.faults.outage = { ...OUTAGE, ...validate(Outage, request.body) };
    return {};
  });

  app.delete('/demo/outage', () => {
    cloud.faults.outage = undefined;
    return {};
  });

  app.put('/demo/settings', request => {
    Object.assign(cloud.settings, validate(Settings, request.body));
    return {};
  });

  app.put('/demo/network', request => {
    Object.assign(cloud.model, validate(NetworkChange, request.body));
    return {};
  });

  app.post('/demo/update-hour', () => {
    for (const site of cloud.model.sites.all) skipToUpdate(site, nowInSeconds());
    return {};
  });

  app.put<{ Params: { id: string } }>('/demo/devices/:id', ({ params, body }) => {
    const site = cloud.model.sites.all.find(({ network }) => network.device(params.id));
    if (!site) throw notFound('Device');
    setUnplugged(site, site.network.device(params.id)!, validate(PlugChange, body).isUnplugged);
    return {};
  });

  app.put<{ Params: { id: string } }>('/demo/wans/:id', ({ params, body }) => {
    const [site, wan] =
      cloud.model.sites.all.flatMap(site =>
        site.network.wans.filter(({ id }) => id === params.id).map(wan => [site, wan] as const),
      )[0] ?? [];
    if (!wan) throw notFound('WAN');
    setWanUnplugged(site, wan, validate(PlugChange, body).isUnplugged);
    return {};
  });

  app.get('/demo/phone', (_, reply) => cloud.phone.addListener(openStream(reply)));

  app.get('/demo/phone/nearby', () => nearbyDevices(cloud.model));

  app.post('/demo/phone', request => {
    cloud.phone.change(validate(PhoneChange, request.body));
    return cloud.phone.state;
  });

  app.post('/demo/phone/back', () => {
    cloud.phone.emit({ kind: 'backButton' });
    return {};
  });

  app.post('/demo/phone/push', request => {
    cloud.phone.emit({ kind: 'push', push: validate(Push, request.body) });
    return {};
  });

  function devicesOf(site: Site) {
    const snapshot = new Snapshot(site);
    return site.network.devices.map(device => ({ id: device.id, name: nameOf(device), isUp: snapshot.isUp(device) }));
  }

  function wansOf(site: Site) {
    const snapshot = new Snapshot(site);
    return site.network.wans.map(wan => ({ id: wan.id, name: wan.settings.name, isUp: snapshot.isWanUp(wan) }));
  }

  function codeOf(email: string): string | undefined {
    const key = cloud.model.accounts.find(email)?.authenticatorKey;
    return key && cloud.credentials.oneTimePasswords.current(key);
  }
}
