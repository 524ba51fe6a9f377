/**
 * What is pressed changes its colour here, in both modes of the control kit. The kit puts a ripple into each of its buttons all
 * the same, some twenty a page, which would be built, styled and laid out before the page shows. This one stands in for them:
 * the kit leaves an element alone that is defined already.
 */
class NoRipple extends HTMLElement {
  connectedCallback() {
    this.hidden = true;
  }

  addRipple() {
    return Promise.resolve(() => undefined);
  }
}

// tests load this once for each of their files
if (!customElements.get('ion-ripple-effect')) customElements.define('ion-ripple-effect', NoRipple);
