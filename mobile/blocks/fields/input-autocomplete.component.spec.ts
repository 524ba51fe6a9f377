import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';

import { InputAutocompleteComponent } from './input-autocomplete.component';

describe('InputAutocompleteComponent', () => {
  function show(inputs: Record<string, unknown> = {}) {
    TestBed.configureTestingModule({
      providers: [provideIonicAngular(), provideTranslateService()],
    });
    const fixture = TestBed.createComponent(InputAutocompleteComponent);
    const set = (changes: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
      fixture.detectChanges();
    };
    set({
      fid: 'place',
      textOptions: { label: 'Location', title: 'Select', placeholder: 'Search' },
      suggestions: ['Bern', 'Zürich'],
      ...inputs,
    });
    const events: string[] = [];
    const block = fixture.componentInstance;
    block.writeValue('Basel');
    block.registerOnChange(value => events.push(`form ${value}`));
    block.selectionChange.subscribe(value => events.push(`selection ${value}`));
    fixture.nativeElement.querySelector('#place').click();
    return { block, events, set };
  }

  it('saves the selected suggestion only if the user confirms it', () => {
    const { block, events, set } = show();
    block['pendingChoice'].set('Bern');
    block['close']();
    block['open']();
    expect([block['canConfirm'](), block.value, events]).toEqual([false, 'Basel', []]);
    block['pendingChoice'].set('Zürich');
    block['confirm']();
    expect([block['isOpen'](), block.value, events]).toEqual([false, 'Zürich', ['selection Zürich', 'form Zürich']]);
    block['pendingChoice'].set('Bern');
    set({ suggestions: ['46.9, 7.4'] });
    expect(block['canConfirm']()).toBe(false);
  });

  it('lets the user confirm the same text again after an error', () => {
    const { block, events } = show({ suggestions: ['Basel'], errorMsg: 'Unknown' });
    expect(block['canConfirm']()).toBe(true);
    block['confirm']();
    expect(events).toContain('selection Basel');
  });

  it('reports that nothing was found only after the search has ended', () => {
    const { block, set } = show({ suggestions: [] });
    expect(block['isNothingFound']()).toBe(false);
    block['search']('Xyz');
    set({ showSpinner: true });
    expect(block['isNothingFound']()).toBe(false);
    set({ showSpinner: false });
    expect(block['isNothingFound']()).toBe(true);
    block['pendingChoice'].set('Bern');
    expect(block['canConfirm']()).toBe(false);
  });

  it.each([true, false])('opens unless it is read-only: %s', isReadonly => {
    expect(show({ readonly: isReadonly }).block['isOpen']()).toBe(!isReadonly);
  });
});
