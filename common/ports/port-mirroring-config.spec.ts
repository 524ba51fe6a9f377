import { PortMirroringConfig } from './port-mirroring-config';

const ports = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

describe('PortMirroringConfig', () => {
  it('is off by default, for ports in both directions', () => {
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
  ])('is valid only with a destination and a source (%#)', (reply, valid) => {
    expect(new PortMirroringConfig(reply).isMirroringConfigValid()).toBe(valid);
  });

  it('does not modify the list of the response', () => {
    const reply = { sourcePortNumbers: ports(2) };
    new PortMirroringConfig(reply).sourcePortNumbers.push(3);
    expect(reply.sourcePortNumbers).toEqual([1, 2]);
  });
});
