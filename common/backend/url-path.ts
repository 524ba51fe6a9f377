/** Encodes each name of a path that was put together from identifiers; a query that it carries stays as it is. */
export function encodePath(path: string): string {
  const [names, ...query] = path.split('?');
  return [names.split('/').map(encodeURIComponent).join('/'), ...query].join('?');
}

export function appendToPath(path: string, ...parts: (string | undefined)[]): string {
  return parts.filter(Boolean).reduce<string>((url, part) => `${url}/${encodePath(part ?? '')}`, path);
}
