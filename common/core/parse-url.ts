/** Returns undefined if the URL is invalid. `URL.canParse` can't be used because iOS 16 doesn't support it. */
export function parseUrl(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}
