import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormattedText, toFragments } from '@common/core/formatted-text';
import { TranslateService } from '@ngx-translate/core';

/** Translates and shows a text: a translation key, or a `FormattedText` whose replacements can be highlighted. */
@Component({
  selector: 'app-formatted-text',
  host: { class: 'word-wrap' },
  template: `
    @if (simpleText(); as simple) {
      <span data-testid="formatted-text-simple">{{ simple }}</span>
    }
    @for (fragment of fragments(); track $index) {
      @switch (fragment.type) {
        @case ('text') {
          <span data-testid="formatted-text-fragment" [class]="fragment.className">{{ fragment.text }}</span>
        }
        @case ('newline') {
          <br data-testid="formatted-text-newline" />
        }
        @case ('paragraph') {
          <br /><br data-testid="formatted-text-paragraph" />
        }
      }
    }
  `,
  preserveWhitespaces: false,
})
export class FormattedTextComponent {
  private readonly translateService = inject(TranslateService);
  private readonly language = toSignal(this.translateService.onLangChange);

  readonly text = input<string | FormattedText>();

  protected readonly simpleText = computed(() => {
    const text = this.text();
    return typeof text === 'string' ? this.translate(text) : undefined;
  });

  protected readonly fragments = computed(() => {
    const text = this.text();
    if (!text || typeof text === 'string' || !text.textTemplate) return [];
    return toFragments(text, [this.translate(text.textTemplate)].flat());
  });

  private translate(key: string): string | string[] {
    this.language();
    return key && this.translateService.instant(key);
  }
}
