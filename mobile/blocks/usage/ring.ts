/** A segment of a ring. The ring starts on the left and continues clockwise. */
export interface Arc {
  /** The `d` attribute of an SVG path. */
  path: string;
  share: number;
  /** Unit vector from the centre of the ring to the middle of the segment. */
  direction: { x: number; y: number };
}

/** Maximum length of a segment: an SVG arc can't end where it starts, so a whole circle would be invisible. */
const MAX_ARC_SHARE = 0.9999;

/**
 * Returns the segments of a ring around the point (0, 0). The length of each segment is the value's share of the total.
 */
export function toArcs(values: readonly number[], outer: number, inner: number): Arc[] {
  const total = values.reduce((sum, value) => sum + value, 0);
  let offset = 0;
  return values.map(value => {
    const share = total ? value / total : 0;
    const [from, to] = [offset, offset + Math.min(share, MAX_ARC_SHARE)];
    offset += share;
    const large = share > 0.5 ? 1 : 0;
    const pointAt = (fraction: number, radius: number) => {
      const { x, y } = directionAt(fraction);
      return `${(x * radius).toFixed(2)} ${(y * radius).toFixed(2)}`;
    };
    const path = `M${pointAt(from, outer)}A${outer} ${outer} 0 ${large} 1 ${pointAt(to, outer)}L${pointAt(to, inner)}A${inner} ${inner} 0 ${large} 0 ${pointAt(from, inner)}z`;
    return { path, share, direction: directionAt((from + to) / 2) };
  });
}

function directionAt(fraction: number) {
  const angle = 2 * Math.PI * fraction;
  return { x: -Math.cos(angle), y: -Math.sin(angle) };
}
