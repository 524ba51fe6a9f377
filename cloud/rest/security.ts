/** Endpoints for security threats, and for the user's exceptions. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiThreatAction } from '@common/wire/security';
import { nowInSeconds } from '../model/alerts';
import { snapshotOf } from '../model/network/changes';
import { clientNameOf } from '../model/network/network';
import { defaultActionFor, type Signature, SIGNATURES, type Threat, threatsOf } from '../model/network/threats';
import type { Site } from '../model/sites';
import { conflict, notFound } from '../http-error';
import { listOf, type Rest } from './rest';

export function security(rest: Rest): void {
  rest.site.get('securityThreatEvents', ({ site }) =>
    listOf(threatsOf(snapshotOf(site)).map(threat => threatRecord(site, threat))),
  );

  rest.site.get('securityThreatExceptions', ({ site }) =>
    listOf(
      site.network.threatExceptions.map(({ signatureId, updatedDate, action }) => ({
        ...signatureRecord(SIGNATURES.find(({ id }) => id === signatureId)!),
        id: signatureId,
        updatedDate,
        action,
      })),
    ),
  );

  rest.site.post(
    'securityThreatExceptions',
    {
      permission: ApiSitePermission.SecurityThreatExceptionsCreateAll,
      body: Type.Object({ signatureId: Type.String() }),
    },
    ({ site: { network }, body }) => {
      const signature = SIGNATURES.find(({ id }) => id === body.signatureId);
      if (!signature) throw notFound('Signature');
      if (network.threatExceptions.some(({ signatureId }) => signatureId === signature.id))
        throw conflict('There already is an exception');
      const action =
        defaultActionFor(signature) === ApiThreatAction.Allow ? ApiThreatAction.Block : ApiThreatAction.Allow;
      network.threatExceptions.push({ signatureId: signature.id, updatedDate: nowInSeconds(), action });
    },
  );

  rest.site.delete(
    'securityThreatExceptions/:id',
    { permission: ApiSitePermission.SecurityThreatExceptionsDeleteAll },
    ({ site: { network }, params }) => {
      const removed = network.threatExceptions.find(({ signatureId }) => signatureId === params['id']);
      if (!removed) throw notFound('Exception');
      network.threatExceptions = network.threatExceptions.filter(exception => exception !== removed);
    },
  );
}

const signatureRecord = ({ description, severity, category, type }: Signature) => ({
  description,
  severity,
  classification: { category, type },
});

function threatRecord({ network }: Site, { id, signature, time, client, remoteHost, action }: Threat): object {
  const inside = {
    ipAddress: client.ipAddress,
    port: signature.isOutgoing ? remoteHost.port : signature.port,
    clientReference: { id: client.id, name: clientNameOf(client), type: 'client' },
  };
  const outside = { ...remoteHost, port: signature.isOutgoing ? signature.port : remoteHost.port };
  return {
    id,
    ...signatureRecord(signature),
    signatureId: signature.id,
    occurDate: time,
    source: signature.isOutgoing ? inside : outside,
    destination: signature.isOutgoing ? outside : inside,
    state: action,
    protocol: signature.protocol,
    malwareFamily: signature.malwareFamily,
    exceptionCreationDate: network.threatExceptions.find(({ signatureId }) => signatureId === signature.id)
      ?.updatedDate,
  };
}
