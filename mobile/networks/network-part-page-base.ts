import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { startWith } from 'rxjs';

/** A page of an editor that changes a part of its network. */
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
   * Keeps the copy as the form says while all of it is valid, and otherwise as the page has found it: whoever gives up on a
   * form leaves nothing of it behind. `write` says only what the person has changed, and puts new objects in place of old ones.
   */
  protected keepInStep<N extends object, K extends keyof N>(
    network: N,
    keys: K[],
    form: AbstractControl,
    write: () => void,
  ) {
    const former = Object.fromEntries(keys.map(key => [key, network[key]])) as Pick<N, K>;
    form.valueChanges.pipe(startWith(undefined), takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      Object.assign(network, former);
      if (form.valid) write();
    });
  }
}
