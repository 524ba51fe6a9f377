import { Component, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { TranslatePipe } from '@ngx-translate/core';

/** A link from the editor of an internet connection to one of its sub-pages, with the validation error of that page. */
@Component({
  selector: 'app-wan-part-link',
  imports: [LinkItemBlockComponent, TranslatePipe],
  template: `
    <app-link-item-block
      [testId]="path() + '-link'"
      [iconName]="iconName()"
      [label]="label()"
      [descriptiveLabel]="descriptiveLabel()"
      [anchorProps]="anchorProps()"
    >
      @if (errorMsg()) {
        <p class="error">{{ errorMsg() | translate }}</p>
      }
    </app-link-item-block>
  `,
  styles: `
    .error {
      color: var(--qv-poor-text);
      font-size: var(--qv-text-small);
    }
  `,
})
export class WanPartLinkComponent {
  private readonly route = inject(ActivatedRoute);

  readonly path = input.required<string>();
  readonly iconName = input.required<string>();
  readonly label = input.required<string>();
  readonly descriptiveLabel = input('');
  readonly errorMsg = input('');

  protected anchorProps() {
    // the URL of the editor is `create` for a new connection, and `7/overview`, for example, for an existing one
    const isNewConnection = !this.route.snapshot.routeConfig?.path;
    return (this.anchor ??= {
      routerLink: [isNewConnection ? this.path() : `../${this.path()}`],
      relativeTo: this.route,
    });
  }

  private anchor?: { routerLink: string[]; relativeTo: ActivatedRoute };
}
