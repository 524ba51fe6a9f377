import { ElementRef, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/**
 * Returns the parent page of a sub-page: the one above it in the route table. The back button opens it if there is no
 * previous page. With `hasContent`, a sub-page that has nothing to edit, because a link opened it directly, redirects
 * there.
 */
export function injectMainPage(hasContent?: () => unknown) {
  const router = inject(Router);
  const route = inject(ActivatedRoute);
  const navController = inject(NavController);
  const address = router.serializeUrl(router.createUrlTree(['..'], { relativeTo: route }));
  const open = () => void navController.navigateBack(address, { replaceUrl: true, animated: false });
  if (hasContent)
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'ionViewWillEnter',
      () => hasContent() || open(),
    );
  return { address, open };
}
