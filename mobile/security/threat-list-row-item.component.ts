import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { SecurityThreatBase } from '@common/security/security-threat-base';
import { TranslatePipe } from '@ngx-translate/core';

/** A threat, or an exception: how severe it is, and what is done with it. */
@Component({
  selector: 'app-threat-list-row-item',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let one = threat();
    @let outcome = one.getStateOrActionEnum();
    <button type="button" (click)="chosen.emit()">
      <span class="severity"><i role="img" [class]="one.severity.getIconClassWithColor()" [attr.aria-label]="one.severity.getStr() | translate"></i></span>
      <span class="texts">
        <span class="name">{{ one.description }}</span>
        <span class="detail">{{ one.category.getStr() | translate }}</span>
      </span>
      <i role="img" [class]="outcome.getIconClassWithColor()" [attr.aria-label]="outcome.getStr() | translate"></i>
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      box-sizing: border-box;
      width: 100%;
      height: 4.125rem;
      padding: 0 var(--qv-space-4);
      border: 0;
      background: linear-gradient(var(--qv-line), var(--qv-line)) 56px 100% / 100% 1px no-repeat;
      color: var(--qv-text);
      font: inherit;
      text-align: start;
    }
    button:active {
      background-color: var(--qv-accent-wash);
    }
    button:focus-visible {
      outline-offset: -2px;
    }
    .severity {
      flex: none;
      width: 1.75rem;
      line-height: 1;
      text-align: center;
    }
    .texts {
      display: flex;
      flex: 1;
      flex-direction: column;
      justify-content: center;
      min-width: 0;
      height: 100%;
    }
    // Slid open, the name moves back into sight.
    .texts > * {
      position: sticky;
      inset-inline-start: var(--qv-space-4);
      width: fit-content;
      max-width: 100%;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .name {
      font-weight: var(--qv-bold);
    }
    .detail {
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
    }
    .texts + i {
      flex: none;
      color: var(--qv-muted);
      font-size: 1.5rem;
    }
  `,
})
export class ThreatListRowItemComponent {
  readonly threat = input.required<SecurityThreatBase>();

  readonly chosen = output();
}
