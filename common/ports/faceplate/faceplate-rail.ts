import type { FaceplateSection } from './faceplate-section';
import type { PortTile } from './port-tile';

/** The rail is a small overview with a mark for each port. The marks of ports in the same state form one SVG path. */
export interface RailMarks {
  kind: string;
  path: string;
}

export interface FaceplateRail {
  marks: RailMarks[];
  /** Number of columns of ports. */
  width: number;
}

const ROW = 10;
const GAP = 0.12;
/**
 * The kinds of marks, from the least to the most important. The list is reversed, so that `find` returns the most
 * important mark that matches the state of a port.
 */
const KINDS = [
  { kind: 'calm', height: 3, is: () => true },
  { kind: 'up', height: 4, is: (tile: PortTile) => tile.contentClass.includes('speed-optimal') },
  {
    kind: 'assigned',
    height: 8,
    is: (tile: PortTile) => /assignment/.test(tile.contentClass) && !tile.contentClass.includes('port-empty'),
  },
  { kind: 'warn', height: 8, is: (tile: PortTile) => /speed-non-optimal|poe-denied|poe-fault/.test(tile.contentClass) },
  { kind: 'bad', height: 8, is: (tile: PortTile) => tile.contentClass.includes('suspended') },
].reverse();

/**
 * Draws the rail. It shows all ports, so that the user notices problems of ports that aren't visible on the faceplate.
 */
export function drawRail(sections: readonly FaceplateSection[]): FaceplateRail {
  const paths = new Map<string, string>();
  let column = 0;
  for (const { tiles, rows, isAtBottom } of sections) {
    if (!rows) continue;
    for (const [index, tile] of tiles.entries()) {
      const { kind, height } = KINDS.find(({ is }) => is(tile))!;
      const row = rows === 1 && isAtBottom ? 1 : index % rows;
      const x = column + Math.floor(index / rows);
      const y = row * ROW + (ROW - height) / 2;
      paths.set(kind, `${paths.get(kind) ?? ''}M${x + GAP} ${y}h${1 - 2 * GAP}v${height}h${2 * GAP - 1}z`);
    }
    column += Math.ceil(tiles.length / rows);
  }
  return { marks: [...paths].map(([kind, path]) => ({ kind, path })), width: column };
}
