import { PortMirroringConfig } from './port-mirroring-config';

const ports = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

describe('PortMirroringConfig', () => {
  it('starts switched off, for ports in both directions', () => {
    const config = new PortMirroringConfig();
    expect(config.prepareData()).toEqual({
      isEnabled: false,
      sourceType: 'ports',
      directionType: 'both',
      sourcePortNumbers: [],
    });
    expect(config.isMirroringConfigValid()).toBe(false);
  });

  it.each([
    [{ destinationPortNumber: 0, sourceNetworkId: '12' }, true],
    [{ destinationPortNumber: 0, sourceNetworkId: '' }, false],
    [{ sourceNetworkId: '12' }, false],
    [{ destinationPortNumber: 9, sourceType: 'ports', sourcePortNumbers: ports(8) }, true],
    [{ destinationPortNumber: 10, sourceType: 'ports', sourcePortNumbers: ports(9) }, false],
    [{ destinationPortNumber: 10, sourceType: 'ports' }, false],
  ])('can be applied (%#)', (reply, valid) => {
    expect(new PortMirroringConfig(reply).isMirroringConfigValid()).toBe(valid);
  });

  it('leaves the list of the reply alone', () => {
    const reply = { sourcePortNumbers: ports(2) };
    new PortMirroringConfig(reply).sourcePortNumbers.push(3);
    expect(reply.sourcePortNumbers).toEqual([1, 2]);
  });
});
