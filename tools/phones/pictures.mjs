// Draws the application icon for both platforms, from the same drawing as assets/pictures/icon.png.
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import sharp from 'sharp';

const icon = readFileSync('tools/phones/icon.svg', 'utf8');
const [from, to] = [...icon.matchAll(/stop-color="([^"]+)"/g)].map(([, colour]) => colour);
const [, outline] = icon.match(/ d="([^"]+)"/);
const CENTRE = [64, 66];
/** The background of the dark theme, in which the application starts. */
export const [, background] = readFileSync('mobile/styles/_themes.scss', 'utf8').match(
  /\$dark: \(\s*background: (#\w+)/,
);

/**
 * Replaces the pictures of Capacitor's template by vector drawings, which are possible from Android 8 on. The icon has
 * no frame of its own, because the launcher adds one.
 */
export function drawAndroid(folder) {
  for (const name of readdirSync(folder, { recursive: true }))
    if (/\b(splash|ic_launcher\w*)\.(png|xml)$/.test(name)) rmSync(`${folder}/${name}`);
  const layers = `<adaptive-icon${ANDROID}>
  <background android:drawable="@drawable/ic_launcher_background" />
  <foreground android:drawable="@drawable/ic_launcher_foreground" />
  <monochrome android:drawable="@drawable/ic_launcher_foreground" />
</adaptive-icon>`;
  const files = {
    'mipmap-anydpi-v26/ic_launcher': layers,
    'mipmap-anydpi-v26/ic_launcher_round': layers,
    'drawable/ic_launcher_background': `<shape${ANDROID}><gradient android:angle="315" android:startColor="${from}" android:endColor="${to}" /></shape>`,
    'drawable/ic_launcher_foreground': drawOutline(108, 200),
    'drawable/ic_notification': drawOutline(24, 92),
    'drawable/splash': `<layer-list${ANDROID}>
  <item><color android:color="${background}" /></item>
  <item android:width="108dp" android:height="108dp" android:gravity="center" android:drawable="@mipmap/ic_launcher" />
</layer-list>`,
  };
  for (const [name, content] of Object.entries(files)) {
    mkdirSync(dirname(`${folder}/${name}`), { recursive: true });
    writeFileSync(`${folder}/${name}.xml`, `${content}\n`);
  }
}

const ANDROID = ' xmlns:android="http://schemas.android.com/apk/res/android"';

/**
 * Returns a vector drawing with the outline of the icon in its centre. `extent` is the side of the drawing in units of
 * icon.svg: the larger it is, the smaller is the outline.
 */
function drawOutline(size, extent) {
  const [x, y] = CENTRE.map(at => extent / 2 - at);
  return `<vector${ANDROID} android:width="${size}dp" android:height="${size}dp" android:viewportWidth="${extent}" android:viewportHeight="${extent}">
  <group android:translateX="${x}" android:translateY="${y}"><path android:fillColor="#fff" android:pathData="${outline}" /></group>
</vector>`;
}

/**
 * Draws the icon and the start screen. The icon has square corners and no transparency, because iOS rounds the corners
 * itself and doesn't allow transparent icons.
 */
export async function drawIphone(folder) {
  const draw = (drawing, size) =>
    sharp(Buffer.from(drawing), { density: (72 * size) / 128 })
      .resize(size)
      .png();
  await draw(icon.replace(/ rx="\d+"/, ''), 1024)
    .removeAlpha()
    .toFile(`${folder}/AppIcon.appiconset/AppIcon-512@2x.png`);
  const splash = sharp({ create: { width: 2732, height: 2732, channels: 3, background } }).composite([
    { input: await draw(icon, 360).toBuffer() },
  ]);
  const picture = await splash.png().toBuffer();
  for (const name of readdirSync(`${folder}/Splash.imageset`).filter(name => name.endsWith('.png')))
    writeFileSync(`${folder}/Splash.imageset/${name}`, picture);
}
