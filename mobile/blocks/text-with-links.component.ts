import { Component, computed, input } from '@angular/core';

export interface TextLink<Data = unknown> {
  /** Names the placeholder in the text. */
  id: string;
  text: string;
  onclick?: (data: Data) => void;
}

/** Links for the placeholders `link-0`, `link-1` and so on, with the texts of a catalogue's list. */
export function toTextLinks(texts: string[], ...actions: (() => void)[]): TextLink[] {
  return texts.map((text, index) => ({ id: `link-${index}`, text, onclick: actions[index] }));
}

/** A translated text in which placeholders are links. */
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

  /** Everything is shown as text, so names within it need no care. */
  protected readonly parts = computed(() => {
    const links = new Map(this.links().map(link => [`{{${link.id}}}`, link]));
    return this.text()
      .split(/(\{\{[^{}]*\}\})/)
      .map(text => ({ text, link: links.get(text) }));
  });

  /** Inside the label of a check box the tap must not tick it as well. */
  protected follow(event: Event, { onclick }: TextLink<Data>) {
    event.preventDefault();
    event.stopPropagation();
    onclick?.(this.data()!);
  }
}
