import { PortAccessControlSettings } from '@common/ports/port-access-control-settings';

import { RadiusServersForm } from './radius-servers-form';

/** A server in a response that doesn't contain the secret. */
const WITHOUT_SECRET = { serverHost: '10.0.0.7', timeout: 9, retryCount: 2, authPort: 1645, accountingPort: 1646 };
const SERVER = { ...WITHOUT_SECRET, sharedSecret: 's3cret' };

function open(
  reply: ConstructorParameters<typeof PortAccessControlSettings>[0] = { radiusServerPrimary: SERVER },
  isHostnameAllowed = false,
) {
  const settings = new PortAccessControlSettings(reply);
  const form = new RadiusServersForm(settings, isHostnameAllowed);
  return {
    settings,
    form,
    controls: form.formGroup.controls,
    primary: form.primary.controls,
    secondary: form.secondary.controls,
  };
}

describe('RadiusServersForm', () => {
  it.each([
    ['300.1.1.1', false, 'custom-validators.INVALID_IP_V4_ADDRESS.str'],
    ['300.1.1.1', true, ''],
    ['radius.example', false, 'custom-validators.INVALID_IP_V4_ADDRESS.str'],
    ['radius.example', true, ''],
    ['127.0.0.1', true, 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['255.255.255.0', false, 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['255.255.255.255', false, ''],
    ['', true, 'network-validators.radius-server-host-error.required'],
  ])('validates the server %s, with host names allowed: %s', (host, isHostnameAllowed, error) => {
    const { form, primary } = open(undefined, isHostnameAllowed);
    primary.serverHost.setValue(host);
    expect([form.getHostErrorStr(form.primary), form.formGroup.valid]).toEqual([error, !error]);
  });

  it('accepts the stored host name although the site no longer supports host names', () => {
    const { form, primary } = open({ radiusServerPrimary: { ...SERVER, serverHost: 'radius.example' } });
    expect(form.formGroup.valid).toBe(true);
    primary.serverHost.setValue('other.example');
    expect(form.formGroup.valid).toBe(false);
  });

  it('requires the second server and the accounting port only while they are in use', () => {
    const { form, controls, primary, secondary } = open({ radiusServerPrimary: { ...SERVER, accountingPort: 70_000 } });
    expect(form.formGroup.valid).toBe(true);
    controls.isRadiusAccountingEnabled.setValue(true);
    expect(form.formGroup.valid).toBe(false);
    primary.accountingPort.setValue('');
    controls.isSecondaryRadiusServerEnabled.setValue(true);
    expect([form.formGroup.valid, secondary.timeout.value, secondary.authPort.value]).toEqual([false, '5', '1812']);
    secondary.sharedSecret.setValue('other');
    secondary.serverHost.setValue(SERVER.serverHost);
    expect(form.getHostErrorStr(form.secondary)).toBe('network-validators.radius-server-host-error.duplicate-primary');
    primary.serverHost.updateValueAndValidity();
    controls.isSecondaryRadiusServerEnabled.setValue(false);
    expect(form.formGroup.valid).toBe(true);
    controls.isSecondaryRadiusServerEnabled.setValue(true);
    primary.serverHost.setValue('10.0.0.8');
    expect(form.formGroup.valid).toBe(true);
    secondary.serverHost.setValue('');
    controls.isSecondaryRadiusServerEnabled.setValue(false);
    expect(form.formGroup.valid).toBe(true);
    form.setNeeded(false);
    primary.serverHost.setValue('');
    expect(form.formGroup.valid).toBe(true);
  });

  it('can change the time-out although the service does not send the secret', () => {
    const { form, settings, primary } = open({ radiusServerPrimary: WITHOUT_SECRET });
    primary.timeout.setValue('12');
    form.writeTo(settings);
    expect([form.formGroup.valid, settings.prepareData().radiusServerPrimary]).toEqual([
      true,
      { ...WITHOUT_SECRET, timeout: 12 },
    ]);
    primary.sharedSecret.setValue('new');
    form.writeTo(settings);
    expect(settings.prepareData().radiusServerPrimary).toMatchObject({ sharedSecret: 'new' });
  });

  it('saves only visible fields, and reports newly required ones at once', () => {
    const { form, settings, controls, primary, secondary } = open({
      radiusServerPrimary: SERVER,
      radiusServerSecondary: { ...SERVER, serverHost: '10.0.0.9' },
    });
    const sent = () => (form.writeTo(settings), settings.prepareData());
    const before = settings.prepareData();
    const turn = (isOn: boolean) => {
      controls.isSecondaryRadiusServerEnabled.markAsDirty();
      controls.isSecondaryRadiusServerEnabled.setValue(isOn);
    };
    secondary.sharedSecret.setValue('');
    expect(secondary.sharedSecret.dirty).toBe(false);
    turn(true);
    expect([secondary.sharedSecret.dirty, secondary.serverHost.dirty]).toEqual([true, false]);
    turn(false);
    expect(sent()).toEqual(before);
    primary.serverHost.setValue('');
    form.setNeeded(false);
    expect(sent()).toEqual(before);
    form.setNeeded(true);
    primary.serverHost.setValue('10.0.0.8');
    expect(sent()).toEqual({ ...before, radiusServerPrimary: { ...SERVER, serverHost: '10.0.0.8' } });
  });

  it('restores the original values', () => {
    const { form, settings, controls, primary } = open();
    const before = settings.clone();
    controls.isRadiusAccountingEnabled.setValue(true);
    primary.serverHost.setValue('10.0.0.8');
    form.writeTo(settings);
    expect(settings.equals(before)).toBe(false);
    form.restoreIn(settings);
    expect(settings.equals(before)).toBe(true);
  });
});
