/**
 * Lightweight versions of Ionic components that every page uses. Ionic's own versions would delay the display of each
 * page. Ionic doesn't define elements that are already defined, so load this file before Ionic's components.
 */

/**
 * Replaces the ripple effect, which Ionic adds to each of its buttons. Our styles change the colour of pressed buttons
 * instead.
 */
class NoRipple extends HTMLElement {
  connectedCallback() {
    this.hidden = true;
  }

  addRipple() {
    return Promise.resolve(() => undefined);
  }
}

/** Replaces the back button. Our styles draw the arrow, and Ionic's Angular directive handles the navigation. */
class BackButton extends HTMLElement {
  static readonly observedAttributes = ['aria-label'];

  private readonly button = document.createElement('button');
  private address?: string;

  /** The URL to open if there is no previous page. Without a previous page and a URL, the button is hidden. */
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

// in unit tests, each test file loads this module again, and defining an element twice throws an error
for (const [name, part] of Object.entries({ 'ion-ripple-effect': NoRipple, 'ion-back-button': BackButton })) {
  if (!customElements.get(name)) customElements.define(name, part);
}
