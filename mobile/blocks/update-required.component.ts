import { Component, inject } from '@angular/core';
import { ReplacePipe } from '@common/core/replace.pipe';
import { AppUpdateService } from '@mobile/shell/app-update.service';
import { TranslatePipe } from '@ngx-translate/core';

import { LinkItemBlockComponent } from './link-item-block.component';
import { PageHeaderComponent } from './page-header.component';

/** Asks the user to update the application. A page shows it instead of content that this version doesn't support. */
@Component({
  selector: 'app-update-required',
  imports: [LinkItemBlockComponent, PageHeaderComponent, ReplacePipe, TranslatePipe],
  template: `
    @let names = { storeName: storeNameKey | translate };
    <app-page-header title="update-required.header" />
    @for (text of toList('update-required.texts' | translate); track $index) {
      <p class="description-grayed">{{ text | replace: names }}</p>
    }
    <app-link-item-block
      iconName="qv-download"
      testId="update-in-store-link"
      [label]="'update-required.store-link' | translate | replace: names"
      (click)="appUpdateService.goToAppStore()"
    />
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 0 var(--qv-space-5) var(--qv-space-3);
      text-align: center;
    }
  `,
})
export class UpdateRequiredComponent {
  protected readonly appUpdateService = inject(AppUpdateService);
  protected readonly storeNameKey = this.appUpdateService.getAppStoreNameKey();

  /** Also accepts a string: until the texts are loaded, the translate pipe returns the key instead of a list. */
  protected readonly toList = (texts: string | string[]) => [texts].flat();
}
