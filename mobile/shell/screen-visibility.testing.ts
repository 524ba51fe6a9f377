import { ElementRef } from '@angular/core';

/** Stands in for the element of a page that a test makes without drawing it, and covers it or brings it back. */
export class PlayedScreen {
  private readonly element = document.createElement('div');
  readonly provider = { provide: ElementRef, useValue: new ElementRef(this.element) };

  cover() {
    this.tell('ionViewWillLeave');
  }

  uncover() {
    this.tell('ionViewWillEnter');
  }

  private tell(name: string) {
    document.body.append(this.element);
    this.element.dispatchEvent(new CustomEvent(name));
    this.element.remove();
  }
}
