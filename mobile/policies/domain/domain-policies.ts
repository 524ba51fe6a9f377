import type { SelectedDomainService } from '@common/backend/selected-entities';
import { ApiYorbPermission } from '@common/wire/access';

/** The permissions for a domain are part of the domain's data. */
export function canUpdateDomainPolicies(selectedDomainService: SelectedDomainService) {
  const domain = selectedDomainService.getSelected() as { hasPermission?: (name: string) => boolean } | undefined;
  return !!domain?.hasPermission?.(ApiYorbPermission.CustomersDomainsPoliciesUpdateAll);
}

export function domainPath(selectedDomainService: SelectedDomainService, tab: string) {
  return `/domain-list/${encodeURIComponent(selectedDomainService.getSelectedId() ?? '')}/${tab}`;
}
