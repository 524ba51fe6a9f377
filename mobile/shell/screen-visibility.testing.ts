import { ElementRef } from '@angular/core';

/** Replaces the element of a page that a test creates without rendering it. Simulates that another page covers it. */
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
