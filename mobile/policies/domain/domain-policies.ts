import type { SelectedDomainService } from '@common/backend/selected-entities';
import { ApiYorbPermission } from '@common/wire/access';

/** Whether the user may change the policies of the domain. The permissions for a domain are part of its record. */
export function canUpdateDomainPolicies(selectedDomainService: SelectedDomainService) {
  const domain = selectedDomainService.getSelected() as { hasPermission?: (name: string) => boolean } | undefined;
  return !!domain?.hasPermission?.(ApiYorbPermission.CustomersDomainsPoliciesUpdateAll);
}

export function domainPath(selectedDomainService: SelectedDomainService, tab: string) {
  return `/domain-list/${encodeURIComponent(selectedDomainService.getSelectedId() ?? '')}/${tab}`;
}
