import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { InlineEditListComponent } from '@mobile/blocks/fields/inline-edit-list.component';

@Component({
  selector: 'app-inline-edit-list-demo',
  imports: [FormsModule, InlineEditListComponent],
  template: `
    <app-inline-edit-list
      placeholder="Domain name"
      [listMaxSize]="5"
      [itemValueMaxLength]="63"
      [validatorFn]="isDomain"
      [(ngModel)]="domains"
    />
    <app-inline-edit-list
      placeholder="IP address"
      inputmode="ip-address"
      [listMaxSize]="5"
      [itemValueMaxLength]="15"
      [(ngModel)]="addresses"
    />
    <app-inline-edit-list placeholder="Full" [listMaxSize]="2" [ngModel]="['one.example.com', 'two.example.com']" />
    <app-inline-edit-list
      placeholder="Domain names, read-only"
      [listMaxSize]="5"
      [readonly]="true"
      [(ngModel)]="domains"
    />
  `,
})
export default class InlineEditListDemo {
  protected readonly isDomain = CustomValidators.validateDomainName;
  protected domains = ['example.com', 'ein-besonders-langer-name-ohne-leerzeichen.verwaltung.example.org'];
  protected addresses: string[] = [];
}
