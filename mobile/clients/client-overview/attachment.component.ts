import { Component, input, output } from '@angular/core';

/** A network, device or port that a client is connected to: its label, its name, and a link if it has a page. */
@Component({
  selector: 'app-attachment',
  template: `
    @if (path(); as path) {
      <button type="button" [id]="testId()" (click)="opened.emit(path)">
        <span class="texts">
          <span class="description-grayed">{{ label() }}</span>
          <span class="name">{{ name() }}</span>
          <span class="description-grayed">{{ detail() }}</span>
        </span>
        <i aria-hidden="true" class="qv-carat-right"></i>
      </button>
    } @else {
      <div class="texts">
        <span class="description-grayed">{{ label() }}</span>
        <span class="name">{{ name() }}</span>
        <span class="description-grayed">{{ detail() }}</span>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:not(:last-child)) {
      border-bottom: 1px solid var(--qv-line);
    }
    .texts {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-width: 0;
      padding-block: var(--qv-space-2);
    }
    .texts > :empty {
      display: none;
    }
    .name {
      font-weight: var(--qv-bold);
      overflow-wrap: anywhere;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      width: 100%;
      min-height: var(--qv-touch);
      padding: 0 var(--qv-space-4) 0 0;
      text-align: start;
    }
    button:active {
      background: var(--qv-accent-wash);
    }
    i {
      color: var(--qv-accent);
      font-size: 1.25rem;
    }
  `,
})
export class AttachmentComponent {
  // The caller passes translated texts.
  readonly label = input('');
  readonly name = input<string>();
  readonly detail = input<string>();
  readonly path = input<string>();
  readonly testId = input('');

  readonly opened = output<string>();
}
