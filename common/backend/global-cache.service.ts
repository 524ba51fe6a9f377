import { Injectable } from '@angular/core';

/** Caches values in memory until the application closes. */
@Injectable({ providedIn: 'root' })
export class GlobalCacheService {
  private readonly values = new Map<string, unknown>();

  get<T>(key: string): T | undefined;
  get<T>(key: string, fallback: T): T;
  get(key: string, fallback?: unknown) {
    return this.values.has(key) ? this.values.get(key) : fallback;
  }

  set(key: string, value: unknown) {
    this.values.set(key, value);
  }

  delete(key: string): boolean {
    return this.values.delete(key);
  }

  clear() {
    this.values.clear();
  }
}
