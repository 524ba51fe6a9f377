import { Injectable, signal } from '@angular/core';
import { Observable } from 'rxjs';

import { AccessServiceBase } from './access-service-base';

@Injectable()
export abstract class CapabilitiesServiceBase<
  T extends { readonly capabilities: readonly string[] },
> extends AccessServiceBase<T> {
  private readonly names = signal<ReadonlySet<string>>(new Set());

  isCapabilitiesInitializedObservable(): Observable<true> {
    return this.isInitializedObservable();
  }

  hasCapability(name: string) {
    return this.names().has(name);
  }

  resetMapping() {
    this.names.set(new Set());
  }

  protected fill({ capabilities }: T) {
    this.names.set(new Set(capabilities));
  }
}
