import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';

/**
 * Stores the secrets of a sign-in in the browser. On phones, `MobileSecurityStorage` replaces this class: it stores the
 * refresh token in the phone's secure storage, and doesn't store the access token.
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

  /** Emits once: the token, or an empty string if none is stored. */
  readRefreshToken(key: string): Observable<string> {
    return of(localStorage.getItem(key) ?? '');
  }

  /**
   * Stores the token. An empty token deletes the stored one. Starts without a subscriber, and emits when done. Several
   * calls are executed in order.
   */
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
