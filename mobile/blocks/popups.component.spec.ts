import { TestBed } from '@angular/core/testing';
import { PopoverController } from '@mobile/shell/popover-controller';
import { provideTranslateService } from '@ngx-translate/core';

import { PopupsComponent } from './popups.component';

describe('PopupsComponent', () => {
  it('runs the action of an enabled button and closes with that button, and removes unsafe HTML', () => {
    const dismiss = vi.fn(async () => true);
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: PopoverController, useValue: { dismiss } }],
    });
    const handler = vi.fn();
    const item = { id: 'go', text: 'Go', handler, isEnabled: false };
    const fixture = TestBed.createComponent(PopupsComponent);
    fixture.componentRef.setInput('popoverContent', {
      message: '<b>Go</b><img src=x onerror=alert(1)>',
      buttonItems: [{ text: 'Stay' }, item],
    });
    fixture.detectChanges();
    const page: HTMLElement = fixture.nativeElement;
    expect(page.querySelector('.message')?.innerHTML).toBe('<b>Go</b><img src="x">');

    page.querySelector<HTMLElement>('#go')?.click();
    expect(dismiss).not.toHaveBeenCalled();
    fixture.componentInstance.setButtonIsEnabled('go', true);
    page.querySelector<HTMLElement>('#go')?.click();
    expect(handler).toHaveBeenCalledOnce();
    expect(dismiss).toHaveBeenCalledWith(item);
  });
});
