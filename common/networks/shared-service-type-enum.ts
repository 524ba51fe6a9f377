import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiSharedServiceType } from '@common/wire/networks';

/** The kind of service that a device on the network offers to others. */
export class SharedServiceTypeEnum extends EnumBase {
  static readonly members: SharedServiceTypeEnum[] = [];
  static override readonly hasMembersWithoutApiId = true;
  /** For devices that offer more than one service. */
  static readonly MULTIPLE_SERVICES = this.addMember({
    id: 'multiple-services',
    str: 'shared-service-type-enum.MULTIPLE_SERVICES.str',
    icon: 'qv-shared-services-multiple',
    svgIcon: 'controls_multiple',
  });
  static readonly AIRPLAY = this.addMember({ apiId: ApiSharedServiceType.Airplay, ...streamingRecord('AIRPLAY') });
  static readonly AIRPRINT = this.addMember({ apiId: ApiSharedServiceType.Airprint, ...printingRecord('AIRPRINT') });
  static readonly ITUNES = this.addMember({ apiId: ApiSharedServiceType.Itunes, ...sharingRecord('ITUNES') });
  static readonly REMOTE_MANAGEMENT = this.addMember({
    apiId: ApiSharedServiceType.RemoteManagement,
    str: 'shared-service-type-enum.REMOTE_MANAGEMENT.str',
    icon: 'qv-remote-mgmt',
    svgIcon: 'technology_remote_desktop',
  });
  static readonly SHARING = this.addMember({ apiId: ApiSharedServiceType.Sharing, ...sharingRecord('SHARING') });
  static readonly GOOGLECAST = this.addMember({
    apiId: ApiSharedServiceType.Googlecast,
    ...streamingRecord('GOOGLECAST'),
  });
  static readonly AMAZONTV = this.addMember({ apiId: ApiSharedServiceType.AmazonTv, ...streamingRecord('AMAZONTV') });
  static readonly DIAL = this.addMember({ apiId: ApiSharedServiceType.DIAL, ...sharingRecord('DIAL') });
  static readonly DLNA_MEDIA = this.addMember({
    apiId: ApiSharedServiceType.DLNAMedia,
    ...streamingRecord('DLNA_MEDIA'),
  });
  static readonly DLNA_PRINT = this.addMember({
    apiId: ApiSharedServiceType.DLNAPrint,
    ...printingRecord('DLNA_PRINT'),
  });
  static readonly SONOS = this.addMember({ apiId: ApiSharedServiceType.Sonos, ...speakerRecord('SONOS') });
  static readonly SPOTIFY = this.addMember({ apiId: ApiSharedServiceType.Spotify, ...speakerRecord('SPOTIFY') });
  static readonly SMART_SPEAKER = this.addMember({
    apiId: ApiSharedServiceType.SmartSpeaker,
    ...speakerRecord('SMART_SPEAKER'),
  });
}

function streamingRecord(name: string): EnumRecord {
  return { str: `shared-service-type-enum.${name}.str`, icon: 'qv-service-streaming', svgIcon: 'technology_desktop' };
}

function printingRecord(name: string): EnumRecord {
  return { str: `shared-service-type-enum.${name}.str`, icon: 'qv-print', svgIcon: 'controls_print' };
}

function sharingRecord(name: string): EnumRecord {
  return { str: `shared-service-type-enum.${name}.str`, icon: 'qv-sharing', svgIcon: 'document_share' };
}

function speakerRecord(name: string): EnumRecord {
  return { str: `shared-service-type-enum.${name}.str`, icon: 'qv-speaker', svgIcon: 'technology_speaker' };
}
