// Builds the pictures of `SvgIconComponent`, which are listed in common/core/svg-icon-name.ts.
// - assets/icons/pictures.json maps the names of pictures to drawings. If a name is missing there, the drawing has the
//   same name as the picture.
// - A brand is drawn as its first letter, because we don't own the logos.
// - In a name such as `large_critical`, the severity selects the colour. The size is ignored: the component sets it.
import { readFileSync } from 'node:fs';

const SIZE = /(^|_)(xsmall|small|medium|large)_/;
const LEVELS = {
  good: ['good', 'shape-circle', 'circle-check'],
  fair: ['fair', 'shape-triangle', 'triangle-alert'],
  poor: ['poor', 'shape-rhombus', 'octagon-x'],
  info: ['info', 'shape-hexagon', 'info'],
  minor: ['fair', 'shape-triangle', 'triangle-alert'],
  major: ['poor', 'shape-rhombus', 'diamond-minus'],
  critical: ['poor', 'critical', 'octagon-alert'],
  unknown: ['none', 'shape-square', 'circle-question-mark'],
};
const STATES = {
  online: 'good',
  connected: 'good',
  on: 'good',
  deployed: 'good',
  warning: 'fair',
  fair: 'fair',
  good: 'good',
  offline: 'poor',
  poor: 'poor',
  critical: 'poor',
  disabled: 'none',
  unknown: 'none',
};
const COLOURED = ['status', 'device', 'port', 'floorplan'];
const ACCESS_POINT = {
  deployed: 'check',
  moved: 'move',
  unconfirmed: 'clock',
  unknown: 'search',
  locked: 'lock',
  placement_cue: 'plus',
};
const BRANDS = ['platform', 'social', 'badges'];

/** Returns the name and the SVG sprite of each family of pictures, such as `health`. */
export function pictureSprites(hasDrawing, readDrawing, outline) {
  const table = JSON.parse(readFileSync('assets/icons/pictures.json', 'utf8'));
  const source = readFileSync('common/core/svg-icon-name.ts', 'utf8');
  const families = [...source.matchAll(/^ {2}(\w+): '([^']+)';$/gm)].map(([, family, names]) => [
    family,
    names.split(' '),
  ]);

  function recipe(family, name) {
    if (family === 'chart' && name.startsWith('color'))
      return name.endsWith('dash') ? 'square-dashed' : name.endsWith('fill') ? 'shape-square' : 'square';
    if (family === 'floorplan') return ['device-ap', ACCESS_POINT[name.split('_ap_')[1]]].filter(Boolean).join('+');
    const plain = name.replace(/_(fill|option)$/, '');
    const shortName = plain
      .replace(SIZE, '$1')
      .replace(/^(status|read_only|read_write)_/, '')
      .replace(/^(power|selection|speed|vlan|state)_/, '');
    const drawing =
      [name, plain, shortName].map(one => table[family]?.[one] ?? table.any[one]).find(Boolean) ??
      plain.replaceAll('_', '-');
    if (drawing.split('+').every(hasDrawing)) return drawing;
    if (BRANDS.includes(family)) return `square-letter-${plain.replace(/^brand_/, '')[0]}`;
    throw new Error(`No drawing for the picture ${family}_${name}`);
  }

  function symbol(family, name) {
    const state = name.endsWith('not_connected') ? 'disabled' : name.split('_').at(-1);
    if (family === 'health' || family === 'severity' || name.startsWith('status_alert')) {
      const [colour, shape, sign] = LEVELS[state];
      return /medium|large/.test(name)
        ? strokes(sign, text(colour))
        : strokes(shape, `var(--qv-${colour})`).replaceAll('stroke="none"', `stroke="var(--qv-${colour}-edge)"`);
    }
    const colour =
      COLOURED.includes(family) && STATES[state]
        ? text(STATES[state])
        : family === 'ui_controls' && name.startsWith('read_only')
          ? 'var(--qv-muted)'
          : undefined;
    const drawing = recipe(family, name);
    if (drawing.includes('+'))
      return `${attribute('color', colour)} fill="currentColor"><path d="${outline(drawing)}"/>`;
    return name.endsWith('_fill')
      ? strokes(drawing, colour).replace('fill="none"', 'fill="currentColor" fill-opacity=".3"')
      : strokes(drawing, colour);
  }

  const text = level => ({ none: 'var(--qv-muted)', info: 'var(--qv-info)' })[level] ?? `var(--qv-${level}-text)`;
  const attribute = (name, value) => (value ? ` ${name}="${value}"` : '');
  const strokes = (drawing, colour) =>
    `${attribute('color', colour)} fill="none" stroke="currentColor" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${readDrawing(
      drawing,
    )
      .replace(/^[^]*?<svg[^>]*>|<\/svg>\s*$/g, '')
      .replace(/\s*\n\s*/g, '')}`;

  return families.map(([family, names]) => {
    const symbols = names.map(
      name => `<symbol id="${family}_${name}" viewBox="0 0 24 24"${symbol(family, name)}</symbol>`,
    );
    return [family, `<svg xmlns="http://www.w3.org/2000/svg">${symbols.join('\n')}</svg>`];
  });
}
