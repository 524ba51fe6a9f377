import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';

import { ToggleBlockComponent } from './toggle-block.component';

@Component({
  imports: [ReactiveFormsModule, ToggleBlockComponent],
  template: `
    <form [formGroup]="form">
      <app-toggle-block
        formControlName="isOn"
        label="On"
        [checked]="checked"
        (change)="changed($event)"
        (toggle)="events.push('toggle ' + $event)"
      />
    </form>
  `,
})
class FormPage {
  form = new FormGroup({ isOn: new FormControl<boolean | null>(null) });
  checked?: boolean;
  events: string[] = [];
  changed: (isOn: boolean) => void = isOn => this.events.push(`change ${isOn}, form ${this.form.value.isOn}`);
}

describe('ToggleBlockComponent', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
  });

  async function show() {
    const fixture = TestBed.createComponent(FormPage);
    const page = fixture.componentInstance;
    document.body.append(fixture.nativeElement);
    fixture.detectChanges();
    const toggle: HTMLIonToggleElement = fixture.nativeElement.querySelector('ion-toggle');
    await vi.waitFor(() => expect(toggle.getAttribute('role')).toBe('switch'));
    const tap = () => (toggle.click(), fixture.detectChanges());
    return { fixture, page, toggle, tap };
  }

  it('keeps an empty value until the user taps, and updates the form before it emits events', async () => {
    const { page, toggle, tap } = await show();
    expect([toggle.checked, page.form.value.isOn]).toEqual([false, null]);
    tap();
    tap();
    expect(page.events).toEqual(['change true, form true', 'toggle true', 'change false, form false', 'toggle false']);
  });

  it('follows its input without emitting events, and stays enabled in a disabled form', async () => {
    const { fixture, page, toggle } = await show();
    page.form.disable();
    page.checked = true;
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    expect([toggle.checked, toggle.disabled, page.form.getRawValue().isOn, page.events]).toEqual([
      true,
      false,
      null,
      [],
    ]);
  });

  it('writes only to the current form after the form was replaced', async () => {
    const { fixture, page, tap } = await show();
    const earlier = page.form;
    page.form = new FormGroup({ isOn: new FormControl<boolean | null>(false) });
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    tap();
    expect([earlier.value.isOn, page.form.value.isOn]).toEqual([null, true]);
  });

  it('shows the value of the form if the page reverts the change', async () => {
    const { page, toggle, tap } = await show();
    page.changed = () => page.form.setValue({ isOn: false });
    tap();
    expect(toggle.checked).toBe(false);
  });

  it.each([
    [true, 'Because', true],
    [false, 'Because', false],
    [true, undefined, false],
  ])('disabled: %s, reason: %s, help: %s', (isDisabled, reason, isHelpShown) => {
    const fixture = TestBed.createComponent(ToggleBlockComponent);
    fixture.componentRef.setInput('disabled', isDisabled);
    fixture.componentRef.setInput('disabledReason', reason);
    fixture.detectChanges();
    expect(!!fixture.nativeElement.querySelector('.qv-help-circled')).toBe(isHelpShown);
  });
});
