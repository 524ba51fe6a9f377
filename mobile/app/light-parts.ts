/**
 * Parts of the control kit that every page has, made light: the kit's own are built, styled and laid out before a page shows. It
 * leaves an element alone that is defined already.
 */

/** What is pressed changes its colour here, in both modes of the kit, which would put a ripple into each of its buttons. */
class NoRipple extends HTMLElement {
  connectedCallback() {
    this.hidden = true;
  }

  addRipple() {
    return Promise.resolve(() => undefined);
  }
}

/** The styles draw its arrow. It leads back by Angular's side of it. */
class BackButton extends HTMLElement {
  static readonly observedAttributes = ['aria-label'];

  private readonly button = document.createElement('button');
  private address?: string;

  /** Where it leads when no page lies below this one: without that there is nothing to show then. */
  get defaultHref() {
    return this.address;
  }
  set defaultHref(address) {
    this.address = address;
    this.classList.toggle('show-back-button', address !== undefined);
  }

  connectedCallback() {
    if (this.button.parentNode) return;
    this.button.type = 'button';
    this.button.className = 'bar-button';
    this.append(this.button);
  }

  attributeChangedCallback(_name: string, _before: string | null, label: string | null) {
    if (label === null) return;
    this.button.ariaLabel = label;
    this.removeAttribute('aria-label');
  }
}

// tests load this once for each of their files
for (const [name, part] of Object.entries({ 'ion-ripple-effect': NoRipple, 'ion-back-button': BackButton })) {
  if (!customElements.get(name)) customElements.define(name, part);
}
