/** Encodes each segment of a path. A query stays as it is. */
export function encodePath(path: string): string {
  const [names, ...query] = path.split('?');
  return [names.split('/').map(encodeURIComponent).join('/'), ...query].join('?');
}

/** A path, or a list of its segments. Use a list if a segment comes from outside and may contain "/" or "?". */
export type SubPath = string | readonly string[];

export function appendToPath(url: string, subPath?: SubPath, id?: string): string {
  const path = typeof subPath === 'string' ? encodePath(subPath) : subPath?.map(encodeURIComponent).join('/');
  return url + (path ? `/${path}` : '') + (id ? `/${encodeURIComponent(id)}` : '');
}

export const withAction = (url: string, action?: string) =>
  action ? `${url}?action=${encodeURIComponent(action)}` : url;
