import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';

import { AccessServiceBase } from './access-service-base';

@Injectable()
export abstract class CapabilitiesServiceBase<
  T extends { readonly capabilities: readonly string[] },
> extends AccessServiceBase<T> {
  private readonly names = new Set<string>();

  isCapabilitiesInitializedObservable(): Observable<true> {
    return this.isInitializedObservable();
  }

  hasCapability(name: string) {
    return this.names.has(name);
  }

  resetMapping() {
    this.names.clear();
  }

  protected fill({ capabilities }: T) {
    for (const name of capabilities) this.names.add(name);
  }
}
