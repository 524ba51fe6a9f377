import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { startWith } from 'rxjs';

/** Base class of the sub-pages of a network editor. */
@Directive()
export abstract class NetworkPartPageBase {
  protected readonly capabilities = inject(CapabilitiesService);
  protected readonly permissions = inject(PermissionsService);
  protected readonly destroyRef = inject(DestroyRef);

  protected abstract readonly headerOptions: HeaderOptions;

  protected get readonly() {
    return !this.permissions.has(ApiSitePermission.NetworkUpdateAll);
  }

  /**
   * Writes the form into the network while the form is valid. While the form is invalid, the network gets back the
   * values that it had when the page was opened.
   *
   * `write` must set only values that the user has changed or that the network requires. It must replace objects
   * instead of modifying them, because the previous objects may have to be restored.
   */
  protected writeWhileValid<N extends object, K extends keyof N>(
    network: N,
    keys: K[],
    form: AbstractControl,
    write: () => void,
  ) {
    const initial = Object.fromEntries(keys.map(key => [key, network[key]])) as Pick<N, K>;
    form.valueChanges.pipe(startWith(undefined), takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      Object.assign(network, initial);
      if (form.valid) write();
    });
  }
}
