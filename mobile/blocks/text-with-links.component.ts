import { Component, computed, input } from '@angular/core';

export interface TextLink<Data = unknown> {
  /** Names the placeholder in the text. */
  id: string;
  text: string;
  onclick?: (data: Data) => void;
}

/** A translated text in which placeholders are links. */
@Component({
  selector: 'app-text-with-links',
  template: `
    @for (part of parts(); track $index) {
      @if (part.link; as link) {
        <a role="button" tabindex="0" class="description-link" [id]="linkIdPrefix() + '-' + link.id" (click)="link.onclick?.(data()!)" (keydown.enter)="link.onclick?.(data()!)">{{ link.text }}</a>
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
}
