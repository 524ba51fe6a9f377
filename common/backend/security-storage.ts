import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';

/**
 * Where the secrets of a sign-in lie. The phone stands in with a variant that keeps the refresh token in its secure
 * storage only and the access token nowhere. Its first read takes a while: whoever needs a token waits for it.
 */
@Injectable({ providedIn: 'root' })
export class SecurityStorage {
  static readonly STATE_KEY = 'OIDC_STATE';
  static readonly CODE_VERIFIER_KEY = 'OIDC_CODE_VERIFIER';

  clearSession() {
    this.setOidcState('');
    this.setOidcCodeVerifier('');
  }

  getOidcState(): string {
    return sessionStorage.getItem(SecurityStorage.STATE_KEY) ?? '';
  }

  setOidcState(state?: string) {
    store(sessionStorage, SecurityStorage.STATE_KEY, state);
  }

  getOidcCodeVerifier(): string {
    return sessionStorage.getItem(SecurityStorage.CODE_VERIFIER_KEY) ?? '';
  }

  setOidcCodeVerifier(verifier?: string) {
    store(sessionStorage, SecurityStorage.CODE_VERIFIER_KEY, verifier);
  }

  /** Emits once, an empty text when no token is held. */
  readRefreshToken(key: string): Observable<string> {
    return of(localStorage.getItem(key) ?? '');
  }

  /** Begins at once and emits when done; an empty token removes the stored one. Calls take effect in their order. */
  writeRefreshToken(key: string, token: string): Observable<void> {
    return of(store(localStorage, key, token));
  }

  readAccessToken(key: string): string {
    return localStorage.getItem(key) ?? '';
  }

  writeAccessToken(key: string, token: string) {
    store(localStorage, key, token);
  }
}

function store(storage: Storage, key: string, value?: string) {
  if (value) storage.setItem(key, value);
  else storage.removeItem(key);
}
