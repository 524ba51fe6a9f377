import type { Routes } from '@angular/router';

/** The development build shows its blocks and icons here. */
export const galleryRoutes: Routes = [];
