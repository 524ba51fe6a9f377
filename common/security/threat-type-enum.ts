import { EnumBase } from '@common/core/enum-base';
import { ApiThreatType } from '@common/wire/security';

export class ThreatTypeEnum extends EnumBase {
  static readonly members: ThreatTypeEnum[] = [];
  static readonly ACTIVEX = this.addMember({
    apiId: ApiThreatType.Activex,
    str: 'security-threat-type-enum.ACTIVEX.str',
  });
  static readonly ADWARE = this.addMember({ apiId: ApiThreatType.Adware, str: 'security-threat-type-enum.ADWARE.str' });
  static readonly ATTACK_RESPONSE = this.addMember({
    apiId: ApiThreatType.AttackResponse,
    str: 'security-threat-type-enum.ATTACK_RESPONSE.str',
  });
  static readonly CHAT_APPLICATION = this.addMember({
    apiId: ApiThreatType.ChatApplication,
    str: 'security-threat-type-enum.CHAT_APPLICATION.str',
  });
  static readonly CRYPTOCURRENCY_MINING = this.addMember({
    apiId: ApiThreatType.CryptocurrencyMining,
    str: 'security-threat-type-enum.CRYPTOCURRENCY_MINING.str',
  });
  static readonly COMPROMISED_DESTINATION = this.addMember({
    apiId: ApiThreatType.CompromisedDestination,
    str: 'security-threat-type-enum.COMPROMISED_DESTINATION.str',
  });
  static readonly UNCATEGORIZED = this.addMember({
    apiId: ApiThreatType.Uncategorized,
    str: 'security-threat-type-enum.UNCATEGORIZED.str',
  });
  static readonly DNS = this.addMember({ apiId: ApiThreatType.Dns, str: 'security-threat-type-enum.DNS.str' });
  static readonly DOS = this.addMember({ apiId: ApiThreatType.Dos, str: 'security-threat-type-enum.DOS.str' });
  static readonly DYN_DNS = this.addMember({
    apiId: ApiThreatType.Dyndns,
    str: 'security-threat-type-enum.DYN_DNS.str',
  });
  static readonly EXPLOIT_KITS = this.addMember({
    apiId: ApiThreatType.ExploitKits,
    str: 'security-threat-type-enum.EXPLOIT_KITS.str',
  });
  static readonly FTP = this.addMember({ apiId: ApiThreatType.Ftp, str: 'security-threat-type-enum.FTP.str' });
  static readonly ICMP = this.addMember({ apiId: ApiThreatType.Icmp, str: 'security-threat-type-enum.ICMP.str' });
  static readonly IMAP = this.addMember({ apiId: ApiThreatType.Imap, str: 'security-threat-type-enum.IMAP.str' });
  static readonly MOBILE_MALWARE = this.addMember({
    apiId: ApiThreatType.MobileMalware,
    str: 'security-threat-type-enum.MOBILE_MALWARE.str',
  });
  static readonly NETBIOS = this.addMember({
    apiId: ApiThreatType.Netbios,
    str: 'security-threat-type-enum.NETBIOS.str',
  });
  static readonly P2P = this.addMember({ apiId: ApiThreatType.P2P, str: 'security-threat-type-enum.P2P.str' });
  static readonly POP3 = this.addMember({ apiId: ApiThreatType.Pop3, str: 'security-threat-type-enum.POP3.str' });
  static readonly RPC = this.addMember({ apiId: ApiThreatType.Rpc, str: 'security-threat-type-enum.RPC.str' });
  static readonly SCADA = this.addMember({ apiId: ApiThreatType.Scada, str: 'security-threat-type-enum.SCADA.str' });
  static readonly SCAN = this.addMember({ apiId: ApiThreatType.Scan, str: 'security-threat-type-enum.SCAN.str' });
  static readonly SHELLCODE = this.addMember({
    apiId: ApiThreatType.Shellcode,
    str: 'security-threat-type-enum.SHELLCODE.str',
  });
  static readonly SMTP = this.addMember({ apiId: ApiThreatType.Smtp, str: 'security-threat-type-enum.SMTP.str' });
  static readonly SNMP = this.addMember({ apiId: ApiThreatType.Snmp, str: 'security-threat-type-enum.SNMP.str' });
  static readonly SQL = this.addMember({ apiId: ApiThreatType.Sql, str: 'security-threat-type-enum.SQL.str' });
  static readonly TELNET = this.addMember({ apiId: ApiThreatType.Telnet, str: 'security-threat-type-enum.TELNET.str' });
  static readonly TFTP = this.addMember({ apiId: ApiThreatType.Tftp, str: 'security-threat-type-enum.TFTP.str' });
  static readonly TOR = this.addMember({ apiId: ApiThreatType.Tor, str: 'security-threat-type-enum.TOR.str' });
  static readonly VOIP = this.addMember({ apiId: ApiThreatType.Voip, str: 'security-threat-type-enum.VOIP.str' });
  static readonly WEB_CLIENT = this.addMember({
    apiId: ApiThreatType.WebClient,
    str: 'security-threat-type-enum.WEB_CLIENT.str',
  });
  static readonly WEB_SERVER = this.addMember({
    apiId: ApiThreatType.WebServer,
    str: 'security-threat-type-enum.WEB_SERVER.str',
  });
  static readonly COMPROMISED_WEB_APPLICATION = this.addMember({
    apiId: ApiThreatType.CompromisedWebApplication,
    str: 'security-threat-type-enum.COMPROMISED_WEB_APPLICATION.str',
  });
  static readonly WORM = this.addMember({ apiId: ApiThreatType.Worm, str: 'security-threat-type-enum.WORM.str' });
}
