import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '@mobile/shell/popover-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER } from 'rxjs';

import { HeaderComponent, HeaderOptions } from './header.component';

const MORE: HeaderOptions = { moreMenuOptions: { canShowOptions: true, menuItems: [{ id: 'a', label: 'A' }] } };

describe('HeaderComponent', () => {
  const pop = vi.fn(async () => true);

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: CombinedAlertDatasource, useValue: { getPeriodicallyNonNull: () => NEVER } },
        { provide: NavController, useValue: { pop } },
        { provide: PopoverController, useValue: {} },
      ],
    });
  });

  function show(inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(HeaderComponent);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
    const page: HTMLElement = fixture.nativeElement;
    const find = (id: string) => page.querySelector<HTMLElement>(`[data-testid=header-${id}-button]`);
    const shown = () =>
      [
        page.querySelector('ion-back-button') && 'back',
        find('close') && 'close',
        find('save') && 'save',
        find('more-options') && 'more',
      ]
        .filter(Boolean)
        .join(' ');
    return { fixture, find, shown };
  }

  it.each([
    ['a page', {}, undefined, 'back'],
    ['a root page', { hideBackButton: true }, undefined, ''],
    [
      'a root page with a default target for the back button',
      { hideBackButton: true, backButtonDefaultHref: '/a' },
      undefined,
      'back',
    ],
    ['more actions', MORE, undefined, 'back more'],
    ['an empty menu of more actions', { moreMenuOptions: { canShowOptions: true, menuItems: [] } }, undefined, 'back'],
    ['valid changes', MORE, { isEdited: true, isValid: true }, 'close save'],
    ['invalid changes', MORE, { isEdited: true, isValid: false }, 'close'],
    ['changes that are being saved', MORE, { isEdited: true, isValid: true, isSaving: true }, 'close'],
    ['valid changes of a sub-page', { ...MORE, isSubPage: true }, { isEdited: true, isValid: true }, 'back'],
    ['invalid changes of a sub-page', { ...MORE, isSubPage: true }, { isEdited: true, isValid: false }, 'close'],
  ])('shows the right buttons for %s', (_, headerOptions, editionStatus, expected) => {
    expect(show({ headerOptions, editionStatus }).shown()).toBe(expected);
  });

  it('follows the state of a form, and lets the page discard or save the changes', () => {
    const formGroup = new FormGroup({ name: new FormControl('', Validators.required) });
    const onDiscardChanges = vi.fn();
    const { fixture, find, shown } = show({ headerOptions: { onDiscardChanges }, formGroup });
    const save = vi.fn();
    fixture.componentInstance.applyChanges.subscribe(save);
    expect(shown()).toBe('back');

    formGroup.markAsDirty();
    fixture.detectChanges();
    expect(shown()).toBe('close');

    formGroup.setValue({ name: 'Lobby' });
    fixture.detectChanges();
    expect(shown()).toBe('close save');
    find('save')?.click();
    find('close')?.click();
    expect(save).toHaveBeenCalledOnce();
    expect(onDiscardChanges).toHaveBeenCalledOnce();
    expect(pop).not.toHaveBeenCalled();

    formGroup.markAsPristine();
    fixture.detectChanges();
    expect(shown()).toBe('back');
  });
});
