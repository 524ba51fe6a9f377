import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';

import { ColorPickerComponent } from './color-picker.component';

describe('ColorPickerComponent', () => {
  function show(color: string) {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent(ColorPickerComponent);
    const picked: string[] = [];
    fixture.componentInstance.onColorChanged.subscribe(hex => {
      picked.push(hex);
      fixture.componentRef.setInput('color', hex);
    });
    fixture.componentRef.setInput('color', color);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    const shades = element.querySelector<HTMLElement>('.shades')!;
    const hue = element.querySelector('input')!;
    return {
      picked,
      hue,
      shades,
      press: (key: string) => (shades.dispatchEvent(new KeyboardEvent('keydown', { key })), fixture.detectChanges()),
      turn: (degrees: number) => (
        (hue.value = String(degrees)),
        hue.dispatchEvent(new Event('input')),
        fixture.detectChanges()
      ),
    };
  }

  it.each(['#2f6fed', '#1f2a44', '#ffffff', '#000000', '#ff0000', '#00ff7f', '#808080'])(
    'shows %s unchanged',
    color => {
      expect(show(color).shades.getAttribute('aria-valuetext')).toBe(color);
    },
  );

  it('keeps the hue after the user has picked black or white', () => {
    const { picked, hue, press, turn } = show('#000000');
    turn(240);
    expect([picked, hue.value]).toEqual([['#000000'], '240']);
    press('ArrowRight');
    press('ArrowUp');
    expect([picked.at(-1), hue.value]).toEqual(['#050505', '240']);
    press('Escape');
    expect(picked).toHaveLength(3);
  });
});
