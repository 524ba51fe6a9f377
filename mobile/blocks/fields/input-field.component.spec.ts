import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER } from 'rxjs';

import { InputFieldComponent } from './input-field.component';

@Component({
  imports: [InputFieldComponent, ReactiveFormsModule],
  template: `
    <app-input-field
      [formControl]="control"
      [inputmode]="inputmode"
      [isCode]="isCode"
      [type]="type"
      [autocomplete]="autocomplete"
      [maxCount]="5"
      [bytesCounter]="bytesCounter"
      [errorMsg]="control.invalid ? 'wrong' : ''"
      [defaultValue]="defaultValue"
      (change)="changes.push($event)"
    />
  `,
})
class FormPage {
  control = new FormControl<string | null>('', Validators.minLength(2));
  inputmode: 'text' | 'numeric' | 'ip-address' | 'email' = 'text';
  isCode = false;
  type: 'text' | 'password' = 'text';
  autocomplete: 'off' | 'current-password' = 'off';
  bytesCounter = true;
  defaultValue = 'abc';
  changes: string[] = [];
}

describe('InputFieldComponent', () => {
  let fixture: ComponentFixture<FormPage>;
  let page: FormPage;
  let input: HTMLInputElement;

  async function setUp(settings: Partial<FormPage> = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        provideTranslateService(),
        { provide: KeyboardService, useValue: { keyboardShown: NEVER } },
      ],
    });
    fixture = TestBed.createComponent(FormPage);
    page = Object.assign(fixture.componentInstance, settings);
    document.body.append(fixture.nativeElement);
    fixture.detectChanges();
    input = await field().getInputElement();
  }

  const field = () => fixture.nativeElement.querySelector('ion-input') as HTMLIonInputElement;

  function type(text: string, event = 'input') {
    input.value = text;
    input.dispatchEvent(new Event(event, { bubbles: true }));
    fixture.detectChanges();
  }

  afterEach(() => {
    vi.useRealTimers();
    fixture.nativeElement.remove();
  });

  it.each([
    { typed: '12345678', text: '12345' },
    { typed: '1,2,3', text: '1,2,3' },
    { typed: '1,2,3', text: '1.2,3', inputmode: 'ip-address' as const },
    { typed: ' 1.2.3', text: '1.2.3', inputmode: 'ip-address' as const },
    { typed: ' 1a:2b', text: '1a:2b', isCode: true },
    { typed: 'a@b ', text: 'a@b', inputmode: 'email' as const },
    { typed: '  ', text: '' },
    { typed: 'fill', text: 'fill', event: 'change' },
  ])('reads "$typed" as "$text"', async ({ typed, text, event, inputmode = 'text' as const, isCode = false }) => {
    await setUp({ inputmode, isCode });
    type(typed, event);
    expect([page.control.value, input.value, field().value, page.changes]).toEqual([text, text, text, [text]]);
  });

  it('rejects a digit typed into a full address, and keeps the cursor position', async () => {
    await setUp({ inputmode: 'ip-address' });
    type('1.2.3');
    input.value = '1.92.3';
    input.setSelectionRange(3, 3);
    input.dispatchEvent(new Event('input', { bubbles: true }));
    expect([page.control.value, input.value, input.selectionStart]).toEqual(['1.2.3', '1.2.3', 2]);
  });

  it.each([
    { inputmode: 'ip-address' as const, value: '1.2', isShown: true },
    { inputmode: 'numeric' as const, value: '10', isShown: true },
    { inputmode: 'numeric' as const, value: '', isShown: false },
    { inputmode: 'text' as const, value: '1.2', isShown: false },
  ])(
    'shows an error before the first edit of "$value" as $inputmode: $isShown',
    async ({ inputmode, value, isShown }) => {
      await setUp({ inputmode, control: new FormControl(value, () => ({ conflict: true })) });
      expect(field().classList.contains('ion-invalid')).toBe(isShown);
    },
  );

  it.each([
    ['removes the spaces around a text', 'ab', {}],
    [
      'removes them around the password of an account',
      'ab',
      { type: 'password' as const, autocomplete: 'current-password' as const },
    ],
    ['keeps them in the password of a network', ' ab ', { type: 'password' as const }],
  ])('%s when the user leaves the field', async (_, kept, settings) => {
    await setUp(settings);
    type(' ab ');
    input.dispatchEvent(new Event('blur'));
    expect([page.control.value, page.control.touched]).toEqual([kept, true]);
  });

  it('shows the error when the user pauses after editing the text', async () => {
    await setUp({ control: new FormControl('a', Validators.minLength(2)) });
    vi.useFakeTimers();
    const isMarked = () => {
      fixture.detectChanges();
      return field().classList.contains('ion-invalid');
    };
    const marks = [isMarked()];
    type('b');
    marks.push(isMarked());
    vi.advanceTimersByTime(1000);
    marks.push(isMarked());
    expect(marks).toEqual([false, false, true]);
    expect(document.getElementById(input.getAttribute('aria-describedby')!)?.textContent).toBe('wrong');
  });

  it('stays empty if the page clears it when the user presses Enter', async () => {
    await setUp();
    type('ab');
    input.addEventListener('keydown', () => page.control.reset());
    input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    // the browser sends this event before Angular updates the view
    input.dispatchEvent(new Event('change', { bubbles: true }));
    expect([page.control.value, input.value]).toEqual([null, '']);
  });

  it('counts bytes by default, and shows the counter while the text is too long', async () => {
    await setUp();
    type('ééé');
    const counter = () => fixture.nativeElement.querySelector('.counter')?.textContent as string | undefined;
    expect(counter()).toBe('6/5');
    page.bytesCounter = false;
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    expect(counter()).toBeUndefined();
  });

  it('restores the default value', async () => {
    await setUp();
    type('x');
    input.dispatchEvent(new Event('focus'));
    fixture.detectChanges();
    fixture.nativeElement.querySelector('button').click();
    expect([page.control.value, page.changes]).toEqual(['abc', ['x', 'abc']]);
  });
});
