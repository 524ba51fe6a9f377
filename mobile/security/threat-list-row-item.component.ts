import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { SecurityThreatBase } from '@common/security/security-threat-base';
import { TranslatePipe } from '@ngx-translate/core';

/** A threat or an exception in a list, with its severity and whether it is allowed or blocked. */
@Component({
  selector: 'app-threat-list-row-item',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let one = threat();
    @let outcome = one.getStateOrActionEnum();
    <button type="button" class="list-row" (click)="chosen.emit()">
      <span class="severity"
        ><i
          role="img"
          [class]="one.severity.getIconClassWithColor()"
          [attr.aria-label]="one.severity.getStr() | translate"
        ></i
      ></span>
      <span class="texts">
        <span class="name">{{ one.description }}</span>
        <span class="detail">{{ one.category.getStr() | translate }}</span>
      </span>
      <i role="img" [class]="outcome.getIconClassWithColor()" [attr.aria-label]="outcome.getStr() | translate"></i>
    </button>
  `,
  styles: `
    .severity {
      flex: none;
      width: 1.75rem;
      line-height: 1;
      text-align: center;
    }
    .texts + i {
      color: var(--qv-muted);
      font-size: 1.5rem;
    }
  `,
})
export class ThreatListRowItemComponent {
  readonly threat = input.required<SecurityThreatBase>();

  readonly chosen = output();
}
