import { Injectable } from '@angular/core';

/** Hands what the person typed from one sign-in screen to the next. It is never stored. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  username: string | null = '';
  password: string | null = '';
  promotionalOffers = false;
  countryCode = '';
  /** A translation key or a text. */
  errorMessage = '';

  forgetCredentials() {
    this.username = this.password = null;
  }
}
