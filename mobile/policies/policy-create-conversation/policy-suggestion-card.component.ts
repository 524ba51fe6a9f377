import { Component, inject, input, output } from '@angular/core';
import type { Policy } from '@common/policies/policy';
import { PolicyDisplayText } from '@common/policies/policy-display-text';
import { PolicyRuleFormatter } from '@common/policies/policy-rule-formatter';
import { PolicyNamePipe } from '@common/policies/policy.pipes';
import { IonButton } from '@ionic/angular/ion-button';
import { askPopup } from '@mobile/blocks/ask-popup';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

/** The policies suggested in one response, each with a summary of its rule. */
@Component({
  selector: 'app-policy-suggestion-card',
  imports: [IonButton, PolicyNamePipe, TranslatePipe],
  template: `
    <h3>{{ 'policies.create-as-conversation.conversation.label-suggested-policies' | translate }}</h3>
    <ul role="list">
      @for (policy of suggestedPolicies(); track policy.id) {
        <li>
          <i aria-hidden="true" [class]="policy.status.getIconClassWithColor()"></i>
          <div class="texts">
            <button
              type="button"
              class="link-text"
              data-testid="suggested-policy"
              (click)="selectedPolicy.emit(policy)"
            >
              {{ policy | policyName }}
            </button>
            <p class="description-grayed">
              <i aria-hidden="true" [class]="policy.action.getIconClassWithColor()"></i>
              {{ policy.action.getStr() | translate }}
            </p>
            <p class="description-grayed">
              @for (block of formatter.getFormattedRule(policy); track $index) {
                {{ block.separator ? (block.separator | translate) : '' }} {{ block.title | translate }}
                @if (block.isEmptyData) {
                  (&nbsp;-&nbsp;)
                } @else if (block.data.length) {
                  (&nbsp;{{ block.isSystemStateData ? block.data[0] : block.data.length }}&nbsp;)
                }
              }
            </p>
          </div>
          @if (!readonly()) {
            <ion-button
              fill="clear"
              [attr.aria-label]="'inline-edit-list.delete' | translate: { item: policy | policyName }"
              (click)="confirmRemoval(policy)"
              ><i slot="icon-only" aria-hidden="true" class="qv-trash"></i
            ></ion-button>
          }
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
      border: 1px solid var(--qv-line);
      border-radius: var(--qv-radius-m);
    }
    h3 {
      padding: var(--qv-space-3) var(--qv-space-4) 0;
    }
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      padding: var(--qv-space-2) var(--qv-space-2) var(--qv-space-2) var(--qv-space-4);
    }
    li + li {
      border-top: 1px solid var(--qv-line);
    }
    .texts {
      flex: 1;
      min-width: 0;
    }
    .link-text {
      overflow: hidden;
      max-width: 100%;
      min-height: 40px;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    p {
      margin: 0;
    }
    /* Same size for all icons: the class that colours the icon of a blocking policy would enlarge it. */
    p i {
      font-size: 1rem;
    }
  `,
})
export class PolicySuggestionCardComponent {
  private readonly popoverController = inject(PopoverController);
  private readonly translateService = inject(TranslateService);

  readonly suggestedPolicies = input.required<Policy[]>();
  readonly readonly = input(false);

  readonly selectedPolicy = output<Policy>();
  readonly removePolicy = output<Policy>();

  protected readonly formatter = new PolicyRuleFormatter(this.translateService);

  protected async confirmRemoval(policy: Policy) {
    const texts = 'policies.details.delete-policy-dialog';
    const policyName = { text: PolicyDisplayText.getName(policy, this.translateService), isEntityName: true };
    const isConfirmed = await askPopup(this.popoverController, {
      title: `${texts}.title`,
      message: { textTemplate: `${texts}.description`, replace: { policyName } },
      confirmKey: `${texts}.accept-button`,
      confirmId: 'button-confirm',
      cancelId: 'button-cancel',
    });
    if (isConfirmed) this.removePolicy.emit(policy);
  }
}
