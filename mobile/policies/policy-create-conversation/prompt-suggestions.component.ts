import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** Suggested prompts that the user can send with a tap, in two rows that scroll together. */
@Component({
  selector: 'app-prompt-suggestions',
  imports: [IonButton],
  template: `
    @for (row of rows(); track $index) {
      <div>
        @for (prompt of row; track prompt) {
          <ion-button
            data-testid="suggested-prompt-button"
            fill="outline"
            shape="round"
            (click)="useSuggestedPrompt.emit(prompt)"
            >{{ prompt }}</ion-button
          >
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      overflow: auto hidden;
      padding-inline: var(--qv-space-4);
      scrollbar-width: none;
    }
    div {
      display: flex;
      flex: none;
      gap: var(--qv-space-2);
      width: max-content;
    }
    /* In landscape format, a single row leaves more height for the conversation. */
    @media (max-height: 480px) {
      :host {
        display: flex;
        gap: var(--qv-space-2);
      }
    }
    ion-button {
      --border-radius: var(--qv-radius-round);
      font-weight: 400;
    }
  `,
})
export class PromptSuggestionsComponent {
  readonly suggestedPrompts = input.required<string[]>();

  readonly useSuggestedPrompt = output<string>();

  protected readonly rows = computed(() => {
    const prompts = this.suggestedPrompts();
    const half = Math.ceil(prompts.length / 2);
    return [prompts.slice(0, half), prompts.slice(half)];
  });
}
