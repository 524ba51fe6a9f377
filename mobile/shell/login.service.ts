import { Injectable } from '@angular/core';

/** Passes the user's input from one sign-in page to the next. It is never stored. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  username: string | null = '';
  password: string | null = '';
  promotionalOffers = false;
  countryCode = '';
  /** A translation key or a text. */
  errorMessage = '';

  clearCredentials() {
    this.username = this.password = null;
  }
}
