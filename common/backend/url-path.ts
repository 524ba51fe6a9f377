/** Encodes each name of a path that was put together from identifiers; a query that it carries stays as it is. */
export function encodePath(path: string): string {
  const [names, ...query] = path.split('?');
  return [names.split('/').map(encodeURIComponent).join('/'), ...query].join('?');
}

/** A path whose names came from outside, and may themselves hold what divides a path, is given as the list of its names. */
export type SubPath = string | readonly string[];

export function appendToPath(url: string, subPath?: SubPath, id?: string): string {
  const path = typeof subPath === 'string' ? encodePath(subPath) : subPath?.map(encodeURIComponent).join('/');
  return url + (path ? `/${path}` : '') + (id ? `/${encodeURIComponent(id)}` : '');
}
