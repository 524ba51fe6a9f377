import { Directive, inject } from '@angular/core';
import type { FormModelBase } from '@common/forms/form-model-base';
import type { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { injectIsInFront } from '@mobile/shell/in-front';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { firstValueFrom, Observable } from 'rxjs';

/** Base of a page that edits a record in a form, and is done with it once the record is saved or deleted. */
@Directive()
export abstract class FormPageBase<M extends FormModelBase> {
  protected readonly navController = inject(NavController);
  protected readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly outlet = inject(IonRouterOutlet, { optional: true });
  private readonly isInFront = injectIsInFront();

  /** Shared with the pages that edit a part of the record. */
  protected abstract readonly edition: PageFormEditionService<M>;
  /** Where the page leads when none lies below it. */
  protected abstract readonly parentAddress: string;

  /** After a failure, of which the person has been told by then, the page stays with what was typed. */
  protected async finish(request: Observable<unknown>) {
    await this.loadingSpinnerService.present('global-common.loading');
    const isDone = await firstValueFrom(request).then(
      () => true,
      () => false,
    );
    await this.loadingSpinnerService.dismiss();
    if (isDone && this.isInFront()) await this.leave();
  }

  protected async leave() {
    if (this.outlet?.canGoBack()) await this.navController.pop();
    else await this.navController.navigateBack(this.parentAddress);
  }
}
