import { Component } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';

@Component({
  selector: 'app-input-field-demo',
  imports: [InputFieldComponent, ReactiveFormsModule],
  host: { style: 'display: block' },
  template: `
    <app-input-field label="Email" inputmode="email" [maxCount]="100" />
    <app-input-field
      label="Site name"
      placeholder="Where is it?"
      [maxCount]="20"
      [formControl]="name"
      defaultValue="Headquarters"
    />
    <app-input-field label="Password" type="password" [formControl]="password" />
    <app-input-field label="Email" errorMsg="The email address is not properly formatted." />
    <app-input-field
      label="IP address"
      inputmode="ip-address"
      [formControl]="address"
      [errorMsg]="address.invalid ? 'This field is required.' : ''"
    />
    <app-input-field label="Read only" [readonly]="true" [formControl]="name" />
    <app-input-field label="Disabled" [disabled]="true" [formControl]="name" />
    <app-input-field type="conversation" placeholder="Ask anything" />
  `,
})
export default class InputFieldDemo {
  protected readonly name = new FormControl('Zürich');
  protected readonly password = new FormControl('Demo-Vantrel-2027');
  protected readonly address = new FormControl('192.168.1.1', Validators.required);
}
