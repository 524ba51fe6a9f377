import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';

import { CheckboxListGroupComponent, CheckboxListItem } from './checkbox-list-group.component';

interface Entity {
  id: number;
}

@Component({
  imports: [CheckboxListGroupComponent, ReactiveFormsModule],
  template: `<app-checkbox-list-group
    [formControl]="control"
    [items]="items"
    [options]="{ showSelectAll: true, limitSelectionNumber: 2 }"
    [isSameEntityFn]="isSame"
  />`,
})
class FormPage {
  control = new FormControl<Entity[]>([{ id: 1 }, { id: 1 }], {
    nonNullable: true,
    validators: [Validators.required, Validators.maxLength(2)],
  });
  items: CheckboxListItem<Entity>[] = [1, 2, 3].map(id => ({
    id,
    value: { id },
    label: `Item ${id}`,
    disabled: id === 3,
  }));
  isSame = (a: Entity, b: Entity) => a.id === b.id;
}

describe('CheckboxListGroupComponent', () => {
  async function show() {
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
    const fixture = TestBed.createComponent(FormPage);
    const element: HTMLElement = fixture.nativeElement;
    document.body.append(element);
    fixture.detectChanges();
    const boxes = [...element.querySelectorAll('ion-checkbox')];
    await vi.waitFor(() => expect(boxes.every(box => box.getAttribute('role') === 'checkbox')).toBe(true));
    const { control } = fixture.componentInstance;
    /** Taps a checkbox and returns the selected IDs. The first checkbox selects all items. */
    const tap = (index: number) => {
      boxes[index].click();
      fixture.detectChanges();
      return control.value.map(({ id }) => id);
    };
    const disabled = () => (fixture.detectChanges(), boxes.map(box => box.disabled));
    const error = () => (fixture.detectChanges(), element.querySelector('.choice-error')?.textContent?.trim());
    return { boxes, control, disabled, error, tap };
  }

  it('compares values with the given function, and gives the form a new list after each change', async () => {
    const { boxes, control, tap } = await show();
    const first = control.value;
    expect(boxes.map(box => box.checked)).toEqual([false, true, false, false]);
    expect(tap(1)).toEqual([]);
    expect(tap(2)).toEqual([2]);
    expect(first).toHaveLength(2);
  });

  it('disables further items at the limit, also at first and after a reset without an event', async () => {
    const { control, disabled, tap } = await show();
    expect(disabled()).toEqual([false, false, true, true]);
    tap(1);
    expect(disabled()).toEqual([false, false, false, true]);
    control.reset([{ id: 1 }, { id: 2 }], { emitEvent: false });
    expect(disabled()).toEqual([false, false, false, true]);
  });

  it('selects all items, disabled ones too, and shows the error until the form is reset', async () => {
    const { control, error, tap } = await show();
    expect(error()).toBe('');
    expect(tap(0)).toEqual([1, 2, 3]);
    expect(error()).toBe('custom-validators.MAX_LENGTH_LIST.str');
    expect(tap(0)).toEqual([]);
    expect(error()).toBe('custom-validators.REQUIRED_LIST.str');
    control.reset([{ id: 1 }], { emitEvent: false });
    expect(error()).toBe('');
  });
});
