import { scaleTo } from './to-logo';

describe('scaleTo', () => {
  it.each([
    [4000, 3000, [160, 120]],
    [3000, 4000, [120, 160]],
    [100, 50, [100, 50]],
    [500, 500, [160, 160]],
    [4000, 2, [160, 1]],
  ])('scales a picture of %i × %i', (width, height, size) => {
    expect(scaleTo(160, { width, height })).toEqual(size);
  });
});
