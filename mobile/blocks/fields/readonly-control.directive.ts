import { Directive, input } from '@angular/core';

/** Marks what can be read, and changed neither by touch nor by keyboard. */
@Directive({
  selector: '[appReadonlyControl]',
  host: { '[class.readonly-control]': 'appReadonlyControl()', '[attr.tabindex]': 'appReadonlyControl() ? -1 : null' },
})
export class ReadonlyControlDirective {
  readonly appReadonlyControl = input.required<boolean>();
}
