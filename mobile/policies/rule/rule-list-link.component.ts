/*
 * Renders a link row with the number of entries in a list, and an alert below it when the list is
 * empty. It doesn't change the list; the parent passes it in, and the page behind path edits it.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

import type { PolicySubPageEnum } from '../policy-sub-page-enum';

/** A link to the page that edits a list of the rule. Shows the number of entries. */
@Component({
  selector: 'app-rule-list-link',
  imports: [LinkItemBlockComponent, WarningRowComponent],
  template: `
    <app-link-item-block
      [iconName]="iconName()"
      [label]="label()"
      [descriptiveLabel]="getCount()"
      [testId]="path()"
      [anchorProps]="anchorProps()"
    />
    @if (!list().length) {
      <app-warning-row iconType="alert" [asError]="true" [text]="emptyText()" />
    }
  `,
})
export class RuleListLinkComponent {
  private readonly pluralService = inject(PluralService);
  private readonly route = inject(ActivatedRoute);

  readonly iconName = input('qv-ipaddress');
  readonly label = input.required<string>();
  /** Translation key of the number of entries, for example "2 source IP subnets". Has plural forms. */
  readonly countText = input.required<string>();
  readonly emptyText = input.required<string>();
  /**
   * Only the length is used, so entries of any type are accepted.
   */
  readonly list = input.required<readonly unknown[]>();
  readonly path = input.required<PolicySubPageEnum>();

  /**
   * The link is relative to the parent of the current route, so path must name a sibling page. It
   * is recomputed only when path changes.
   */
  protected readonly anchorProps = computed(() => ({ routerLink: ['..', this.path()], relativeTo: this.route }));

  /**
   * The count is used twice: as the number inserted in the text and as the number that selects the
   * plural form. With two entries, both are 2.
   */
  protected getCount() {
    const selectedCount = this.list().length;
    return selectPlural(this.pluralService.createPluralMapping(this.countText(), { selectedCount }), selectedCount);
  }
}
