import type { Routes } from '@angular/router';

/** Empty, except in the development build, which replaces this file and shows components and icons. */
export const galleryRoutes: Routes = [];
