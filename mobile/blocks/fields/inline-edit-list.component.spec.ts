import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, ValidatorFn } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { PopoverController } from '@mobile/shell/popover-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER } from 'rxjs';

import type { PopoverContent, PopupButtonItem } from '../popups.component';
import { InlineEditListComponent } from './inline-edit-list.component';

@Component({
  imports: [InlineEditListComponent, ReactiveFormsModule],
  template: `<app-inline-edit-list
    [formControl]="control"
    [listMaxSize]="2"
    [itemValueMaxLength]="8"
    [inputmode]="inputmode"
    [validatorFn]="rule"
  />`,
})
class FormPage {
  readonly list = viewChild.required(InlineEditListComponent);
  control = new FormControl<string[] | null>(['a']);
  inputmode: 'url' | 'ip-address' = 'url';
  rule?: ValidatorFn;
}

describe('InlineEditListComponent', () => {
  let answer: (item: PopupButtonItem) => void;
  const create = vi.fn(async (_options: { componentProps: { popoverContent: PopoverContent } }) => ({
    present: vi.fn(),
    onWillDismiss: () => new Promise<{ data: PopupButtonItem }>(resolve => (answer = data => resolve({ data }))),
  }));

  function show(settings: Partial<FormPage> = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        provideTranslateService(),
        { provide: KeyboardService, useValue: { keyboardShown: NEVER } },
        { provide: PopoverController, useValue: { create } },
      ],
    });
    const fixture = TestBed.createComponent(FormPage);
    const page = Object.assign(fixture.componentInstance, settings);
    const element: HTMLElement = fixture.nativeElement;
    fixture.detectChanges();
    const hasAddRow = () => (fixture.detectChanges(), !!element.querySelector('.add-row'));
    const add = (text: string) => {
      page.list()['newValue'].setValue(text);
      element.querySelector<HTMLElement>('.add-row ion-button')?.click();
      return page.control.value;
    };
    return { add, element, hasAddRow, page };
  }

  it("adds a text only once and up to the limit, and doesn't change the previous list", () => {
    const { add, hasAddRow, page } = show();
    const first = page.control.value;
    expect(add('a')).toEqual(['a']);
    expect(add(' b ')).toEqual(['a', 'b']);
    expect(first).toEqual(['a']);
    expect(hasAddRow()).toBe(false);
  });

  it('adds the typed text when the field loses the focus, but not when the user switches to another application', () => {
    const { element, page } = show();
    const leave = (text: string, isInFront = true) => {
      vi.spyOn(document, 'hasFocus').mockReturnValue(isInFront);
      page.list()['newValue'].setValue(text);
      element.querySelector('ion-input')!.dispatchEvent(new CustomEvent('ionBlur'));
      return page.control.value;
    };
    expect([leave(''), leave('far too long'), leave('b', false), leave('b')]).toEqual([
      ['a'],
      ['a'],
      ['a'],
      ['a', 'b'],
    ]);
  });

  it('lets the user add texts only if it has a list', () => {
    const { hasAddRow, page } = show({ control: new FormControl<string[] | null>(null) });
    expect(hasAddRow()).toBe(false);
    page.control.setValue([]);
    expect(hasAddRow()).toBe(true);
  });

  it.each<[string, string, Partial<FormPage>]>([
    ['an empty text', '  ', {}],
    ['a text with too many bytes', 'ééééé', {}],
    ['a text that the validator of the page rejects', 'b', { rule: () => ({ wrong: true }) }],
    ['an invalid address', '1.2.3', { inputmode: 'ip-address' }],
  ])('does not add %s', (_, text, settings) => {
    expect(show(settings).add(text)).toEqual(['a']);
  });

  it("deletes a text after a confirmation even if its index has changed, and doesn't interpret it as HTML", async () => {
    const name = '<img src=x>';
    const { element, page } = show({ control: new FormControl(['a', name]) });
    element.querySelectorAll<HTMLElement>('.link-row ion-button')[1].click();
    const { message, buttonItems } = create.mock.lastCall![0].componentProps.popoverContent;
    expect(message).toEqual({
      textTemplate: 'popup-confirm.delete-confirm',
      replace: { item: { text: name, isEntityName: true } },
    });
    expect(page.control.value).toEqual(['a', name]);

    page.control.setValue([name, 'b']);
    answer(buttonItems[1]);
    await vi.waitFor(() => expect(page.control.value).toEqual(['b']));
  });
});
