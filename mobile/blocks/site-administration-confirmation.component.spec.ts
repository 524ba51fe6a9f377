/*
 * Renders the confirmation popup with a real input field and real buttons, and checks that the
 * confirming button follows the typed code. The code is generated by the component, so the test
 * reads it from the rendered message and then types parts of it.
 */
import { TestBed } from '@angular/core/testing';
import { PlatformService } from '@mobile/shell/platform.service';
import { PopoverController } from '@mobile/shell/popover-controller';
import { provideTranslateService } from '@ngx-translate/core';

import { InputFieldComponent } from './fields/input-field.component';
import { SiteAdministrationConfirmationComponent } from './site-administration-confirmation.component';

describe('SiteAdministrationConfirmationComponent', () => {
  it("enables the confirming button only for the displayed code, and doesn't change the caller's buttons", () => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: PopoverController, useValue: {} },
        { provide: PlatformService, useValue: { getMode: () => 'md' } },
      ],
    });
    const buttonItems = [
      { id: 'cancel', text: 'Cancel' },
      { id: 'remove', text: 'Remove' },
    ];
    const popoverContent = { message: 'Enter {{code}} to remove access.', buttonItems };
    // Takes the props from the helper that callers use, so the test also covers the input name it
    // sets.
    const { componentProps } = SiteAdministrationConfirmationComponent.withPopoverContent(popoverContent);
    const fixture = TestBed.createComponent(SiteAdministrationConfirmationComponent);
    fixture.componentRef.setInput('popoverContent', componentProps?.['popoverContent']);
    fixture.detectChanges();
    const page: HTMLElement = fixture.nativeElement;
    const code = page.querySelector('.description-bold')?.textContent ?? '';
    // Six digits without a leading zero, such as 482913, so converting the number to text loses no
    // digit.
    expect(code).toMatch(/^[1-9]\d{5}$/);
    expect(page.textContent).toContain(`Enter ${code} to remove access.`);

    // Found by its class, because the test emits the field's output directly instead of simulating
    // key presses.
    const field = fixture.debugElement.query(
      ({ componentInstance }) => componentInstance instanceof InputFieldComponent,
    ).componentInstance as InputFieldComponent;
    // The five digits are typed again after the full code to prove that the button is disabled
    // again, not just enabled once.
    const canConfirm = ['', code.slice(0, 5), code, code.slice(0, 5)].map(typed => {
      field.change.emit(typed);
      fixture.changeDetectorRef.markForCheck();
      fixture.detectChanges();
      return !(page.querySelector('#remove') as HTMLElement & { disabled: boolean }).disabled;
    });
    expect(canConfirm).toEqual([false, false, true, false]);
    // `setButtonIsEnabled` in the popup writes `isEnabled` into the item it finds. This fails if
    // that item is the caller's own object.
    expect(buttonItems[1]).toEqual({ id: 'remove', text: 'Remove' });
  });
});
