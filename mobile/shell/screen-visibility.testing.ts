import { ElementRef } from '@angular/core';

/**
 * For tests that create a page without rendering it: replaces the element of the page, and simulates that another page
 * covers it.
 */
export class SimulatedScreen {
  private readonly element = document.createElement('div');
  readonly provider = { provide: ElementRef, useValue: new ElementRef(this.element) };

  hide() {
    this.dispatch('ionViewWillLeave');
  }

  show() {
    this.dispatch('ionViewWillEnter');
  }

  private dispatch(name: string) {
    document.body.append(this.element);
    this.element.dispatchEvent(new CustomEvent(name));
    this.element.remove();
  }
}
