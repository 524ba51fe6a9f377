/*
 * Checks the radio group inside a small page with a real form control, because the selection, the
 * form value and the content below the selected item have to change together. The helper `show`
 * renders the page and waits for Ionic. The tests then tap radio buttons and compare the group's
 * index, the content and the control.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { PlatformService } from '@mobile/shell/platform.service';
import { provideTranslateService } from '@ngx-translate/core';

import { RadioGroupBlockComponent, RadioItem } from './radio-group-block.component';

@Component({
  imports: [RadioGroupBlockComponent, ReactiveFormsModule],
  template: `
    <app-radio-group-block
      [formControl]="control"
      [radioItems]="items"
      [disableItems]="isDisabled"
      (radioChange)="chosen.push($event)"
    >
      <ng-template let-id="id"><input class="content" [value]="id" /></ng-template>
    </app-radio-group-block>
  `,
})
class FormPage {
  /**
   * Matches neither item, so the group starts with index -1 and without content.
   */
  control = new FormControl<unknown>('other');
  /**
   * Undefined and an object are values that Ionic can't handle itself, which is why the group
   * works with indexes.
   */
  items: RadioItem[] = [
    { id: 'none', value: undefined, label: 'None', disabled: false },
    { id: 'some', value: { count: 1 }, label: 'Some' },
  ];
  isDisabled = false;
  chosen: unknown[] = [];
}

describe('RadioGroupBlockComponent', () => {
  async function show(settings: Partial<FormPage> = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        provideTranslateService(),
        { provide: PlatformService, useValue: { getMode: () => 'md' } },
      ],
    });
    const fixture = TestBed.createComponent(FormPage);
    // Has to happen before the first change detection, so that the first rendering already uses
    // the settings.
    const page = Object.assign(fixture.componentInstance, settings);
    const element: HTMLElement = fixture.nativeElement;
    document.body.append(element);
    fixture.detectChanges();
    const radios = [...element.querySelectorAll('ion-radio')];
    // Ionic sets up its elements asynchronously. The role shows that the radio buttons are ready
    // for clicks.
    await vi.waitFor(() => expect(radios.every(radio => radio.getAttribute('role') === 'radio')).toBe(true));
    const tap = (index: number) => (radios[index].click(), fixture.detectChanges());
    // The group's index and the ID passed to the content. The ID is undefined as long as no
    // content is rendered.
    const shown = () => [
      element.querySelector('ion-radio-group')?.value,
      element.querySelector<HTMLInputElement>('.content')?.value,
    ];
    return { element, page, radios, shown, tap };
  }

  it('accepts any value, also undefined, and shows the additional content below the selected item', async () => {
    const { page, shown, tap } = await show();
    expect(shown()).toEqual([-1, undefined]);
    tap(1);
    expect([page.control.value, ...shown()]).toEqual([page.items[1].value, 1, 'some']);
    tap(0);
    expect([page.control.value, ...shown()]).toEqual([undefined, 0, 'none']);
    expect(page.chosen).toEqual([page.items[1].value, undefined]);
  });

  // The event bubbles up to the group with the value 0. If `choose` didn't compare the target, it
  // would select the first item and set the control to undefined.
  it('ignores change events of controls in the additional content', async () => {
    const { element, page, tap } = await show();
    tap(1);
    element
      .querySelector('.content')
      ?.dispatchEvent(new CustomEvent('ionChange', { bubbles: true, detail: { value: 0 } }));
    expect(page.control.value).toBe(page.items[1].value);
  });

  it('is disabled by its input, not by the form', async () => {
    const control = new FormControl({ value: 'other', disabled: true });
    expect((await show({ control })).radios.map(radio => radio.disabled)).toEqual([false, false]);
    // Angular refuses to configure a test module that has already created a component, so the
    // second `show` needs a new one.
    TestBed.resetTestingModule();
    // The input also overrides `disabled: false` of the first item.
    expect((await show({ isDisabled: true })).radios.map(radio => radio.disabled)).toEqual([true, true]);
  });
});
