import { AccessRules, NetworkAccessControlForm } from './network-access-control-form';

describe('NetworkAccessControlForm', () => {
  const rules = (more: Partial<AccessRules> = {}): AccessRules => ({
    isRestrictedAccess: false,
    allowedDestinations: [],
    ...more,
  });
  const type = <T>(control: { markAsDirty(): void; setValue(value: T): void }, value: T) => {
    control.markAsDirty();
    control.setValue(value);
  };

  it('writes only changed values, and the internet access that a restricted network requires', () => {
    for (const { isInternetRequired, hasGateway, wasRestricted, isAllowedBeforeInput } of [
      { isInternetRequired: true, hasGateway: false, wasRestricted: false, isAllowedBeforeInput: undefined },
      { isInternetRequired: true, hasGateway: false, wasRestricted: true, isAllowedBeforeInput: true },
      { isInternetRequired: true, hasGateway: true, wasRestricted: false, isAllowedBeforeInput: undefined },
      { isInternetRequired: true, hasGateway: true, wasRestricted: true, isAllowedBeforeInput: undefined },
      { isInternetRequired: false, hasGateway: true, wasRestricted: false, isAllowedBeforeInput: undefined },
      { isInternetRequired: false, hasGateway: true, wasRestricted: true, isAllowedBeforeInput: undefined },
    ]) {
      const isInternetAllowed = isInternetRequired || undefined;
      const network = rules({ isRestrictedAccess: wasRestricted, isIntraSubnetTrafficAllowed: true });
      const form = new NetworkAccessControlForm(network, isInternetRequired, hasGateway);
      form.write(network);
      expect(network.isInternetAllowed).toBe(isAllowedBeforeInput);
      type(form.group.controls.isRestrictedAccess, true);
      form.write(network);
      expect(network).toEqual(
        rules({ isRestrictedAccess: true, isIntraSubnetTrafficAllowed: true, isInternetAllowed }),
      );
    }
  });

  it('requires a destination if access is restricted', () => {
    const form = new NetworkAccessControlForm(rules(), false, true);
    const { isSpecificDestinationsAllowed, allowedDestinations } = form.restricted.controls;
    expect(form.group.valid).toBe(true);
    type(form.group.controls.isRestrictedAccess, true);
    expect([form.group.valid, form.getErrorStrKey()]).toEqual([
      false,
      'network-access-control.error-all-toggle-disabled',
    ]);
    type(isSpecificDestinationsAllowed, true);
    expect(form.getErrorStrKey()).toBe('network-access-control.error-ip-empty-list');
    type(allowedDestinations, ['10.0.0.1']);
    expect([form.group.valid, form.getErrorStrKey()]).toEqual([true, '']);
    type(isSpecificDestinationsAllowed, false);
    type(form.group.controls.isRestrictedAccess, false);
    expect(form.group.valid).toBe(true);
  });
});
