/** Returns an image of the name, as a data URL. */
export function logoOf(name: string): string {
  const text = name.toUpperCase().replace(/[&<>"]/g, character => `&#${character.charCodeAt(0)};`);
  const width = 96 + 26 * name.length;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="96" viewBox="0 0 ${width} 96"><rect width="100%" height="100%" fill="#1f2a44"/><text x="50%" y="58" fill="#fff" font-family="Georgia, serif" font-size="28" letter-spacing="5" text-anchor="middle">${text}</text></svg>`;
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`;
}
