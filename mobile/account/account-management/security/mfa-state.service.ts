import { inject, Injectable, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SecurityService } from '@common/backend/security.service';
import { isPresent } from '@common/core/comparators';
import { filter, map } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class MfaStateService {
  private readonly securityService = inject(SecurityService);
  private readonly accessTokenData = toSignal(
    this.securityService.getAccessTokenOnChange().pipe(
      map(() => this.securityService.getAccessTokenData()),
      filter(isPresent),
    ),
  );

  /**
   * Whether multi-factor authentication is enabled, according to the access token. Set a newer value as soon as it is
   * known: it counts until the next token arrives.
   */
  readonly isEnabled = linkedSignal(() => this.accessTokenData()?.isMfaEnabled ?? false);
}
