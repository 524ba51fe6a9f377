import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import { CollapsibleHelpComponent } from './collapsible-help.component';

const SECTIONS = [
  { title: 'One', text: ['{{link-0}} and {{link-1}}'], links: ['a', 'b'] },
  { title: 'Hidden', text: ['{{link-0}}'], links: ['c'] },
  { title: 'Three', text: ['{{link-0}}'], links: ['d'] },
];

describe('CollapsibleHelpComponent', () => {
  const navigateForward = vi.fn();

  function show(inputs: Record<string, unknown>) {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService({ lang: 'en' }),
        { provide: NavController, useValue: { navigateForward } },
        { provide: Router, useValue: { url: '/help/this?x=1' } },
      ],
    });
    TestBed.inject(TranslateService).setTranslation('en', { help: { title: 'Help', sections: SECTIONS } });
    const fixture = TestBed.createComponent(CollapsibleHelpComponent);
    for (const [name, value] of Object.entries({ textKey: 'help', idPrefix: 'p', ...inputs }))
      fixture.componentRef.setInput(name, value);
    const page: HTMLElement = fixture.nativeElement;
    const text = () => (fixture.detectChanges(), page.querySelector('.text')?.textContent?.trim());
    const tap = (selector: string) => page.querySelector<HTMLElement>(selector)?.click();
    return { page, text, tap };
  }

  it('opens the first visible section, and only one at a time', () => {
    const { text, tap } = show({ hiddenSections: [0] });
    expect(text()).toBe('c');
    tap('button:last-of-type');
    expect(text()).toBe('d');
    tap('button:last-of-type');
    expect(text()).toBe('d');
  });

  it('opens no section if all are hidden', () => {
    expect(show({ hiddenSections: [0, 1, 2] }).text()).toBeUndefined();
  });

  it('numbers the links of the visible sections, and opens their pages', () => {
    const linkPages = [
      { id: 2, route: '/help/this', state: { initialIndexSection: 0 } },
      { id: 1, route: '/help/other', state: { initialIndexSection: 4 } },
    ];
    const { text, tap } = show({ hiddenSections: [1], initialIndexSection: 2, linkPages });
    expect(text()).toBe('d');
    tap('#p-link-2');
    expect(navigateForward).not.toHaveBeenCalled();
    expect(text()).toBe('a and b');
    tap('#p-link-1');
    expect(navigateForward).toHaveBeenCalledWith('/help/other', { state: { initialIndexSection: 4 } });
  });
});
