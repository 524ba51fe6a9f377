import { EnumBase } from '@common/core/enum-base';
import { ApiThreatCategory } from '@common/wire/security';

export class SecurityThreatCategoryEnum extends EnumBase {
  static readonly members: SecurityThreatCategoryEnum[] = [];
  static readonly DOS = this.addMember({ apiId: ApiThreatCategory.Dos, str: 'security-threat-category-enum.DOS.str' });
  static readonly EXPLOIT = this.addMember({
    apiId: ApiThreatCategory.Exploit,
    str: 'security-threat-category-enum.EXPLOIT.str',
  });
  static readonly MALWARE = this.addMember({
    apiId: ApiThreatCategory.Malware,
    str: 'security-threat-category-enum.MALWARE.str',
  });
  static readonly SUSPICIOUS = this.addMember({
    apiId: ApiThreatCategory.Suspicious,
    str: 'security-threat-category-enum.SUSPICIOUS.str',
  });
  static readonly PROTOCOL = this.addMember({
    apiId: ApiThreatCategory.Protocol,
    str: 'security-threat-category-enum.PROTOCOL.str',
  });
  static readonly PHISHING = this.addMember({
    apiId: ApiThreatCategory.Phishing,
    str: 'security-threat-category-enum.PHISHING.str',
  });
  static readonly REMOTE_ACCESS = this.addMember({
    apiId: ApiThreatCategory.RemoteAccess,
    str: 'security-threat-category-enum.REMOTE_ACCESS.str',
  });
  static readonly UNKNOWN = this.addMember({
    apiId: ApiThreatCategory.Unknown,
    str: 'security-threat-category-enum.UNKNOWN.str',
  });
  static readonly UNCATEGORIZED = this.addMember({
    apiId: ApiThreatCategory.Uncategorized,
    str: 'security-threat-category-enum.UNCATEGORIZED.str',
  });
  static readonly UNSAFE_BROWSING = this.addMember({
    apiId: ApiThreatCategory.UnsafeBrowsing,
    str: 'security-threat-category-enum.UNSAFE_BROWSING.str',
  });

  static readonly fallback = this.UNKNOWN;
}
