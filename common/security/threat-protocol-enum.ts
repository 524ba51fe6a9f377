import { EnumBase } from '@common/core/enum-base';
import { ApiThreatProtocol } from '@common/wire/security';

/** The protocols that have a translated name. The service can also send other protocols. */
export class ThreatProtocolEnum extends EnumBase {
  static readonly members: ThreatProtocolEnum[] = [];
  static readonly ALL = this.addMember({ apiId: ApiThreatProtocol.All, str: 'security-threat-protocol-enum.ALL.str' });
  static readonly ANY = this.addMember({ apiId: ApiThreatProtocol.Any, str: 'security-threat-protocol-enum.ANY.str' });
  static readonly BITTORRENT_DHT = this.addMember({
    apiId: ApiThreatProtocol.BittorentDht,
    str: 'security-threat-protocol-enum.BITTORRENT_DHT.str',
  });
  static readonly DCERPC = this.addMember({
    apiId: ApiThreatProtocol.Dcerpc,
    str: 'security-threat-protocol-enum.DCERPC.str',
  });
  static readonly DHCP = this.addMember({
    apiId: ApiThreatProtocol.Dhcp,
    str: 'security-threat-protocol-enum.DHCP.str',
  });
  static readonly DNS = this.addMember({ apiId: ApiThreatProtocol.Dns, str: 'security-threat-protocol-enum.DNS.str' });
  static readonly FTP = this.addMember({ apiId: ApiThreatProtocol.Ftp, str: 'security-threat-protocol-enum.FTP.str' });
  static readonly HTTP = this.addMember({
    apiId: ApiThreatProtocol.Http,
    str: 'security-threat-protocol-enum.HTTP.str',
  });
  static readonly HTTP1 = this.addMember({
    apiId: ApiThreatProtocol.Http1,
    str: 'security-threat-protocol-enum.HTTP1.str',
  });
  static readonly HTTP2 = this.addMember({
    apiId: ApiThreatProtocol.Http2,
    str: 'security-threat-protocol-enum.HTTP2.str',
  });
  static readonly ICMP = this.addMember({
    apiId: ApiThreatProtocol.Icmp,
    str: 'security-threat-protocol-enum.ICMP.str',
  });
  static readonly IKE = this.addMember({ apiId: ApiThreatProtocol.Ike, str: 'security-threat-protocol-enum.IKE.str' });
  static readonly IMAP = this.addMember({
    apiId: ApiThreatProtocol.Imap,
    str: 'security-threat-protocol-enum.IMAP.str',
  });
  static readonly KRB5 = this.addMember({
    apiId: ApiThreatProtocol.Krb5,
    str: 'security-threat-protocol-enum.KRB5.str',
  });
  static readonly NFS = this.addMember({ apiId: ApiThreatProtocol.Nfs, str: 'security-threat-protocol-enum.NFS.str' });
  static readonly NTP = this.addMember({ apiId: ApiThreatProtocol.Ntp, str: 'security-threat-protocol-enum.NTP.str' });
  static readonly POP3 = this.addMember({
    apiId: ApiThreatProtocol.Pop3,
    str: 'security-threat-protocol-enum.POP3.str',
  });
  static readonly RDP = this.addMember({ apiId: ApiThreatProtocol.Rdp, str: 'security-threat-protocol-enum.RDP.str' });
  static readonly RFB = this.addMember({ apiId: ApiThreatProtocol.Rfb, str: 'security-threat-protocol-enum.RFB.str' });
  static readonly SIP = this.addMember({ apiId: ApiThreatProtocol.Sip, str: 'security-threat-protocol-enum.SIP.str' });
  static readonly SMB = this.addMember({ apiId: ApiThreatProtocol.Smb, str: 'security-threat-protocol-enum.SMB.str' });
  static readonly SMTP = this.addMember({
    apiId: ApiThreatProtocol.Smtp,
    str: 'security-threat-protocol-enum.SMTP.str',
  });
  static readonly SNMP = this.addMember({
    apiId: ApiThreatProtocol.Snmp,
    str: 'security-threat-protocol-enum.SNMP.str',
  });
  static readonly SSH = this.addMember({ apiId: ApiThreatProtocol.Ssh, str: 'security-threat-protocol-enum.SSH.str' });
  static readonly TFTP = this.addMember({
    apiId: ApiThreatProtocol.Tftp,
    str: 'security-threat-protocol-enum.TFTP.str',
  });
  static readonly TLS = this.addMember({ apiId: ApiThreatProtocol.Tls, str: 'security-threat-protocol-enum.TLS.str' });
  static readonly UDP = this.addMember({ apiId: ApiThreatProtocol.Udp, str: 'security-threat-protocol-enum.UDP.str' });
  static readonly UNKNOWN = this.addMember({
    apiId: ApiThreatProtocol.Unknown,
    str: 'security-threat-protocol-enum.UNKNOWN.str',
  });
  static readonly WEBSOCKET = this.addMember({
    apiId: ApiThreatProtocol.Websocket,
    str: 'security-threat-protocol-enum.WEBSOCKET.str',
  });

  static readonly fallback = this.UNKNOWN;
}
