import { Component, computed } from '@angular/core';
import { ConfirmationCodeDirective } from '@mobile/blocks/confirmation-code.directive';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { PopoverContent, PopupsComponent } from '@mobile/blocks/popups.component';
import { TranslatePipe } from '@ngx-translate/core';

/** The last confirmation before the account is deleted: the user types the displayed code. */
@Component({
  selector: 'app-code-confirmation',
  imports: [InputFieldComponent, PopupsComponent, TranslatePipe],
  template: `
    <app-popups [popoverContent]="content()">
      <i aria-hidden="true" class="qv-alert health-severity-poor"></i>
      <h2>{{ 'delete-account.confirm-dialog.title' | translate }}</h2>
      <p>{{ 'delete-account.confirm-dialog.description' | translate }}</p>
      <p class="code">{{ codeGenerated }}</p>
      <app-input-field
        label="site-administration-confirmation.label-code"
        inputmode="numeric"
        [maxCount]="maxLength"
        (change)="onCodeChange($event)"
      />
    </app-popups>
  `,
  styles: `
    :host {
      display: block;
      text-align: center;
    }
    i {
      display: block;
      font-size: 2rem;
    }
    h2 {
      margin-block: var(--qv-space-1) var(--qv-space-2);
    }
    p {
      margin-bottom: var(--qv-space-2);
      color: var(--qv-muted);
    }
    .code {
      color: var(--qv-text);
      font-size: var(--qv-text-heading);
      line-height: 1.25;
      font-weight: var(--qv-bold);
      letter-spacing: 0.15em;
    }
    app-input-field {
      text-align: start;
    }
  `,
})
export class CodeConfirmationComponent extends ConfirmationCodeDirective {
  protected readonly content = computed((): PopoverContent => ({
    ...this.popoverContent(),
    buttonItems: this.buttonItems(),
  }));
}
