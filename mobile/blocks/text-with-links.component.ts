import { Component, computed, input } from '@angular/core';

export interface TextLink<Data = unknown> {
  /** Name of the placeholder in the text. */
  id: string;
  text: string;
  onclick?: (data: Data) => void;
}

/** Creates the links for the placeholders `link-0`, `link-1` and so on from a list of translated texts. */
export function toTextLinks(texts: string[], ...actions: (() => void)[]): TextLink[] {
  return texts.map((text, index) => ({ id: `link-${index}`, text, onclick: actions[index] }));
}

/** A translated text with links in place of its placeholders. */
@Component({
  selector: 'app-text-with-links',
  template: `
    @for (part of parts(); track $index) {
      @if (part.link; as link) {
        <a
          role="button"
          tabindex="0"
          class="description-link"
          [id]="linkIdPrefix() + '-' + link.id"
          (click)="follow($event, link)"
          (keydown.enter)="follow($event, link)"
          >{{ link.text }}</a
        >
      } @else {
        <span>{{ part.text }}</span>
      }
    }
  `,
})
export class TextWithLinksComponent<Data = unknown> {
  readonly linkIdPrefix = input('');
  readonly data = input<Data>();
  readonly text = input('');
  readonly links = input<TextLink<Data>[]>([]);

  /** The text, split at its placeholders. Angular escapes each part, so names in the text can't add HTML. */
  protected readonly parts = computed(() => {
    const links = new Map(this.links().map(link => [`{{${link.id}}}`, link]));
    return this.text()
      .split(/(\{\{[^{}]*\}\})/)
      .map(text => ({ text, link: links.get(text) }));
  });

  /** Stops the event: inside the label of a checkbox, the tap would also toggle the checkbox. */
  protected follow(event: Event, { onclick }: TextLink<Data>) {
    event.preventDefault();
    event.stopPropagation();
    onclick?.(this.data()!);
  }
}
