import { EntityPermissions } from '@common/access/entity-permissions';
import { SiteCapabilities, SiteCapabilitiesRecord } from '@common/access/site-capabilities';
import { EntityBase } from '@common/core/entity-base';
import { readName } from '@common/core/texts';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';

export interface SiteEntityRecord {
  id?: string;
  name?: string;
  yorbId?: string;
  userRoleOnSite?: string;
  capabilities?: SiteCapabilitiesRecord | null;
  userPermissions?: string[];
}

/** Base class of entities that represent a site. */
export abstract class SiteEntityBase extends EntityBase {
  private name: string;
  /** The managing organisation of the site. */
  readonly yorbId?: string;
  readonly userRoleOnSite: UserSiteRoleEnum;
  readonly capabilities: SiteCapabilities;
  readonly permissions: EntityPermissions;
  readonly isTemplate: boolean = false;

  constructor(record: SiteEntityRecord) {
    super();
    this.id = record.id ?? '';
    this.name = readName(record.name) ?? '';
    this.yorbId = record.yorbId;
    this.userRoleOnSite = UserSiteRoleEnum.fromApiId(record.userRoleOnSite) ?? UserSiteRoleEnum.ADMINISTRATOR;
    this.capabilities = new SiteCapabilities(record.capabilities ?? {});
    this.permissions = new EntityPermissions(record.userPermissions);
  }

  getName() {
    return this.name;
  }

  setName(name: string) {
    this.name = name;
  }

  hasCapability(name: string) {
    return this.capabilities.hasCapability(name);
  }

  hasPermission(name: string) {
    return this.permissions.hasPermission(name);
  }

  getUserRoleOnSite() {
    return this.userRoleOnSite;
  }

  isUserAdministratorOnSite() {
    return this.userRoleOnSite === UserSiteRoleEnum.ADMINISTRATOR;
  }

  isUserOperatorOnSite() {
    return this.userRoleOnSite === UserSiteRoleEnum.OPERATOR;
  }
}
