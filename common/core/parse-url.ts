/** Nothing for a text that is no address. Phones that get no newer system than iOS 16 don't know `URL.canParse`. */
export function parseUrl(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}
