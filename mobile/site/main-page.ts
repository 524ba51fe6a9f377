import { ElementRef, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/**
 * Returns the URL of a sub-page's parent page, for the back button, and a function that opens the parent page. If the
 * sub-page needs data from its parent page, pass `hasContent`, which checks whether there is any. If not, for example
 * because a link has opened the sub-page directly, the user is redirected to the parent page.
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
