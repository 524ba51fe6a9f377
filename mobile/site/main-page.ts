import { ElementRef, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/**
 * The page to which a sub-page belongs: the one right above it in the route table. It is what the back button leads to
 * when no page lies below, and where a sub-page leads as it enters that was opened without it and has nothing to edit.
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
