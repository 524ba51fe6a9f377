import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';

/** For a page whose form is made for what the site supports: a quick tap on the site's first screen leads on before that is known. */
export const capabilitiesKnown: CanActivateFn = () => inject(CapabilitiesService).whenKnown();
