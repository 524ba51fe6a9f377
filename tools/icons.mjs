// Builds the icon font, its style sheet and an SVG sprite from assets/icons/glyphs.json. A glyph is one of our drawings
// (assets/icons/*.svg) or an icon of the package `lucide-static`. "a+b" adds a small "b" at the lower right of "a".
// Also writes the sprites that pictures.mjs builds.
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';

import { pictureSprites } from './pictures.mjs';

const require = createRequire(import.meta.url);
const SOURCE = 'assets/icons';
const TARGET = 'dist/assets/fonts';
const PICTURES = 'dist/assets/icons';
const SIZE = 24; // width and height of a drawing
const EM = 960; // units per em of the font
const FIRST_CODE = 0xe000;
const BADGE = { scale: 0.52, at: 12, stroke: 2.1, gap: 1.8 };

async function buildIcons() {
  const glyphs = JSON.parse(readFileSync(`${SOURCE}/glyphs.json`, 'utf8'));
  const firstLine = `/* ${fingerprint()} */`;
  if (existsSync(`${TARGET}/icons.css`) && readFileSync(`${TARGET}/icons.css`, 'utf8').startsWith(firstLine)) return;

  const { default: svg2ttf } = await import('svg2ttf');
  const { default: toWoff2 } = await import('wawoff2/compress.js');
  const pen = await createPen();
  const names = Object.keys(glyphs).sort();
  const outlines = names.map(name => pen.outline(glyphs[name]));

  mkdirSync(TARGET, { recursive: true });
  const ttf = svg2ttf(
    svgFont(
      names,
      outlines.map(path => pen.toFont(path)),
    ),
    { ts: 0 },
  ).buffer;
  writeFileSync(`${TARGET}/icons.woff2`, await toWoff2(ttf));
  writeFileSync(
    `${TARGET}/symbol-defs.svg`,
    sprite(
      names,
      outlines.map(path => pen.toSvg(path)),
    ),
  );
  mkdirSync(PICTURES, { recursive: true });
  const sprites = pictureSprites(hasDrawing, readDrawing, recipe => pen.toSvg(pen.outline(recipe)));
  for (const [family, svg] of sprites) writeFileSync(`${PICTURES}/${family}.svg`, svg);
  writeFileSync(`${TARGET}/icons.css`, `${firstLine}\n${styles(names)}`);
}

function fingerprint() {
  const hash = createHash('sha256');
  for (const file of [fileURLToPath(import.meta.url), 'tools/pictures.mjs', 'common/core/svg-icon-name.ts'])
    hash.update(readFileSync(file));
  hash.update(require('lucide-static/package.json').version);
  for (const file of readdirSync(SOURCE).sort())
    if (/\.(svg|json)$/.test(file)) hash.update(file).update(readFileSync(`${SOURCE}/${file}`));
  return hash.digest('hex').slice(0, 16);
}

const fileOf = name => [`${SOURCE}/${name}.svg`, `node_modules/lucide-static/icons/${name}.svg`].find(existsSync);

const hasDrawing = name => Boolean(fileOf(name));

const readDrawing = name => readFileSync(fileOf(name), 'utf8');

function svgFont(names, paths) {
  const glyphs = names.map(
    (name, i) => `<glyph glyph-name="${name}" unicode="&#x${(FIRST_CODE + i).toString(16)};" d="${paths[i]}"/>`,
  );
  const face = `<font-face font-family="icons" units-per-em="${EM}" ascent="${EM}" descent="0"/>`;
  return `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icons" horiz-adv-x="${EM}">${face}${glyphs.join('')}</font></defs></svg>`;
}

function sprite(names, paths) {
  const symbols = names.map(
    (name, i) => `<symbol id="qv-${name}" viewBox="0 0 ${SIZE} ${SIZE}"><path d="${paths[i]}"/></symbol>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg">${symbols.join('\n')}</svg>`;
}

function styles(names) {
  return [
    `@font-face{font-family:icons;src:url(icons.woff2) format('woff2');font-display:block}`,
    // List all class names: a selector such as `[class^=…]` makes browsers check every element whose classes change.
    `${names.map(name => `.qv-${name}`)}{display:inline-block;font-family:icons;font-style:normal;font-weight:400;line-height:1;vertical-align:-.125em}`,
    ...names.map((name, i) => `.qv-${name}::before{content:'\\${(FIRST_CODE + i).toString(16)}'}`),
  ].join('\n');
}

/** Returns functions that convert drawings, which consist mostly of strokes, into the outlines that a font needs. */
async function createPen() {
  const kit = await require('pathkit-wasm/bin/pathkit.js')({
    wasmBinary: readFileSync(require.resolve('pathkit-wasm/bin/pathkit.wasm')),
  });

  const strokePath = (path, width) => path.stroke({ width, join: kit.StrokeJoin.ROUND, cap: kit.StrokeCap.ROUND });
  const union = paths => paths.reduce((all, path) => all.op(path, kit.PathOp.UNION), kit.NewPath());

  function draw(name, strokeWidth = 2) {
    return union(
      shapesOf(readDrawing(name)).map(({ data, filled, evenOdd }) => {
        const path = kit.FromSVGString(data);
        if (!filled) return strokePath(path, strokeWidth);
        path.setFillType(evenOdd ? kit.FillType.EVENODD : kit.FillType.WINDING);
        return path;
      }),
    );
  }

  function outline(recipe) {
    const [name, badgeName] = recipe.split('+');
    const path = draw(name);
    if (!badgeName) return path.simplify();
    const { scale, at, stroke, gap } = BADGE;
    const badge = draw(badgeName, stroke / scale).transform(scale, 0, at, 0, scale, at, 0, 0, 1);
    const cutOut = union([badge.copy(), strokePath(badge.copy(), gap * 2), boundingBox(badge)]);
    return path.op(cutOut, kit.PathOp.DIFFERENCE).op(badge, kit.PathOp.UNION).simplify();
  }

  /**
   * Returns the bounding box of the badge as a path. This area is cut out of the icon, which would otherwise be visible
   * through holes in the badge.
   */
  function boundingBox(badge) {
    const { fLeft, fTop, fRight, fBottom } = badge.getBounds();
    return kit.NewPath().rect(fLeft, fTop, fRight - fLeft, fBottom - fTop);
  }

  const contoursOf = path => orient(readContours(path.toCmds(), kit));
  return {
    outline,
    toSvg: path => write(contoursOf(path), ([x, y]) => `${round(x, 2)} ${round(y, 2)}`),
    toFont: path => write(contoursOf(path), ([x, y]) => `${round((x * EM) / SIZE)} ${round(((SIZE - y) * EM) / SIZE)}`),
  };
}

function shapesOf(svg) {
  return [...svg.matchAll(/<(path|circle|ellipse|rect|line|polyline|polygon)\b([^>]*)\/>/g)].map(([, tag, text]) => {
    const attributes = Object.fromEntries(
      [...text.matchAll(/([\w-]+)="([^"]*)"/g)].map(([, name, value]) => [name, value]),
    );
    return {
      data: pathData(tag, attributes),
      filled: attributes.fill === 'currentColor',
      evenOdd: attributes['fill-rule'] === 'evenodd',
    };
  });
}

function pathData(tag, attributes) {
  if (tag === 'path') return attributes.d;
  if (tag.startsWith('poly')) return `M${attributes.points}${tag === 'polygon' ? 'Z' : ''}`;
  const [x, y, width, height, cx, cy, r, x1, y1, x2, y2] = [
    'x',
    'y',
    'width',
    'height',
    'cx',
    'cy',
    'r',
    'x1',
    'y1',
    'x2',
    'y2',
  ].map(name => Number(attributes[name] ?? 0));
  if (tag === 'line') return `M${x1} ${y1}L${x2} ${y2}`;
  if (tag === 'rect') {
    const corner = Math.min(Number(attributes.rx ?? attributes.ry ?? 0), width / 2, height / 2);
    const turn = (dx, dy) => (corner ? `a${corner} ${corner} 0 0 1 ${dx * corner} ${dy * corner}` : '');
    return `M${x + corner} ${y}h${width - 2 * corner}${turn(1, 1)}v${height - 2 * corner}${turn(-1, 1)}h${2 * corner - width}${turn(-1, -1)}v${2 * corner - height}${turn(1, -1)}Z`;
  }
  const rx = Number(attributes.rx ?? r);
  const ry = Number(attributes.ry ?? r);
  return `M${cx - rx} ${cy}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0Z`;
}

/**
 * Converts drawing commands to contours. A contour has a start point and segments. A segment is a list of points: the
 * control points of a curve, if any, and then the end point.
 */
function readContours(commands, kit) {
  const contours = [];
  let contour;
  for (const [verb, ...numbers] of commands) {
    const points = [];
    for (let i = 0; i + 1 < numbers.length; i += 2) points.push([numbers[i], numbers[i + 1]]);
    if (verb === kit.MOVE_VERB) contours.push((contour = { start: points[0], segments: [] }));
    else if (verb === kit.CONIC_VERB) {
      const from = contour.segments.at(-1)?.at(-1) ?? contour.start;
      contour.segments.push(...quadratics(from, points[0], points[1], numbers[4]));
    } else if (verb !== kit.CLOSE_VERB) contour.segments.push(points);
  }
  return contours.filter(({ segments }) => segments.length > 1);
}

/** Approximates an arc by two quadratic curves, or by four if the arc is long. */
function quadratics(from, control, to, weight, depth = Math.hypot(to[0] - from[0], to[1] - from[1]) > 4 ? 2 : 1) {
  if (!depth) return [[control, to]];
  const between = (a, b, weightA, weightB) =>
    a.map((value, i) => (value * weightA + b[i] * weightB) / (weightA + weightB));
  const left = between(from, control, 1, weight);
  const right = between(control, to, weight, 1);
  const middle = between(left, right, 1, 1);
  const next = Math.sqrt((1 + weight) / 2);
  return [...quadratics(from, left, middle, next, depth - 1), ...quadratics(middle, right, to, next, depth - 1)];
}

/**
 * Reverses contours that have the wrong direction: in a font, holes must run in the opposite direction to the outlines
 * around them. A contour is a hole if it is inside an odd number of others.
 */
function orient(contours) {
  const polygons = contours.map(({ start, segments }) => [start, ...segments.flatMap(flatten(start, segments))]);
  return contours.map((contour, i) => {
    const depth = polygons.filter((other, j) => j !== i && contains(other, polygons[i][0])).length;
    return area(polygons[i]) > 0 === (depth % 2 === 0) ? contour : reverse(contour);
  });
}

const flatten = (start, segments) => (segment, i) => {
  const from = i ? segments[i - 1].at(-1) : start;
  if (segment.length === 1) return segment;
  return [0.25, 0.5, 0.75, 1].map(t =>
    [0, 1].map(axis =>
      bezier(
        [from, ...segment].map(point => point[axis]),
        t,
      ),
    ),
  );
};

const bezier = (values, t) =>
  values.length === 1
    ? values[0]
    : bezier(
        values.slice(1).map((value, i) => values[i] + (value - values[i]) * t),
        t,
      );

const edges = polygon => polygon.map((point, i) => [point, polygon[(i + 1) % polygon.length]]);

const area = polygon => edges(polygon).reduce((sum, [[x, y], [nextX, nextY]]) => sum + x * nextY - nextX * y, 0);

const contains = (polygon, [x, y]) =>
  edges(polygon).filter(([[ax, ay], [bx, by]]) => ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax)
    .length %
    2 ===
  1;

function reverse({ start, segments }) {
  const ends = [start, ...segments.map(segment => segment.at(-1))];
  return {
    start: ends.at(-1),
    segments: segments.map((segment, i) => [...segment.slice(0, -1).reverse(), ends[i]]).reverse(),
  };
}

function write(contours, point) {
  return contours
    .map(
      ({ start, segments }) =>
        `M${point(start)}${segments.map(segment => ' LQC'[segment.length] + segment.map(point).join(' ')).join('')}Z`,
    )
    .join('');
}

const round = (value, digits = 0) => Number(value.toFixed(digits));

await buildIcons();
