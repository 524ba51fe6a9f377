/** Encodes each name of a path that was put together from identifiers; a query that it carries stays as it is. */
export function encodePath(path: string): string {
  const [names, ...query] = path.split('?');
  return [names.split('/').map(encodeURIComponent).join('/'), ...query].join('?');
}

export function appendToPath(url: string, subPath?: string, id?: string): string {
  return url + (subPath ? `/${encodePath(subPath)}` : '') + (id ? `/${encodeURIComponent(id)}` : '');
}
