import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';

import { ButtonSquareComponent } from './button-square.component';

it.each([
  [true, [true, true, false]],
  [false, [false, false, false]],
])(
  'ignores the second tap of a double tap on the previous button with ignoresDoubleTap = %s',
  (ignoresDoubleTap, isInert) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'requestAnimationFrame'] });
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
    const fixture = TestBed.createComponent(ButtonSquareComponent);
    fixture.componentRef.setInput('ignoresDoubleTap', ignoresDoubleTap);
    const states = [0, 450, 200].map(duration => {
      vi.advanceTimersByTime(duration);
      fixture.detectChanges();
      return (fixture.nativeElement as HTMLElement).inert;
    });
    vi.useRealTimers();
    expect(states).toEqual(isInert);
  },
);
