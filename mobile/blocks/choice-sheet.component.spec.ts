import { TestBed } from '@angular/core/testing';
import { ModalController } from '@mobile/shell/modal-controller';
import { provideTranslateService } from '@ngx-translate/core';

import { ChoiceSheetComponent } from './choice-sheet.component';

const COUNTRIES = [
  'Brunei',
  'Côte d’Ivoire',
  'France',
  'Germany',
  'Hungary',
  'Italy',
  'Japan',
  'Korea',
  'Norway',
  'Réunion',
  'Tunisia',
  'United Kingdom',
  'United States',
];

describe('ChoiceSheetComponent', () => {
  const dismiss = vi.fn();

  function show(options: string[]) {
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: ModalController, useValue: { dismiss } }],
    });
    const fixture = TestBed.createComponent(ChoiceSheetComponent);
    fixture.componentRef.setInput('choice', { title: 'Country', closeText: 'Cancel', options, chosen: 3 });
    fixture.detectChanges();
    const page: HTMLElement = fixture.nativeElement;
    const shown = () => [...page.querySelectorAll<HTMLElement>('[role=radio]')];
    const search = (value: string) => {
      page.querySelector('ion-searchbar')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
      fixture.detectChanges();
      return shown().map(({ textContent }) => textContent?.trim());
    };
    return { page, shown, search };
  }

  it('ignores case and accents in a search, and returns the index in the whole list', () => {
    const { search, shown } = show(COUNTRIES);
    expect(
      shown()
        .filter(option => option.getAttribute('aria-checked') === 'true')
        .map(({ textContent }) => textContent?.trim()),
    ).toEqual(['Germany']);
    expect(search('COTE')).toEqual(['Côte d’Ivoire']);
    expect(search(' un')).toEqual(['Brunei', 'Hungary', 'Réunion', 'Tunisia', 'United Kingdom', 'United States']);
    shown()[2].click();
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(COUNTRIES.indexOf('Réunion'));
  });

  it('has no search field for a short list', () => {
    expect(show(COUNTRIES.slice(0, 12)).page.querySelector('ion-searchbar')).toBeNull();
  });
});
