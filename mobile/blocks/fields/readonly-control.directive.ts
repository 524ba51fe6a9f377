import { Directive, input } from '@angular/core';

/** Makes a control read-only: it ignores taps, and the keyboard skips it. */
@Directive({
  selector: '[appReadonlyControl]',
  host: { '[class.readonly-control]': 'appReadonlyControl()', '[attr.tabindex]': 'appReadonlyControl() ? -1 : null' },
})
export class ReadonlyControlDirective {
  readonly appReadonlyControl = input.required<boolean>();
}
