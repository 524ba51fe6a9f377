import { inject, Injectable } from '@angular/core';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateService } from '@ngx-translate/core';

import type { YorbTakeover } from './yorb-takeover';

/** Passes the takeover request of a managing organisation to the pages on which the user answers it. */
@Injectable()
export class YorbTakeoverService {
  private readonly translateService = inject(TranslateService);
  private readonly replacePipe = new ReplacePipe();
  private yorbTakeover?: YorbTakeover;

  setMspTakeover(takeover: YorbTakeover) {
    this.yorbTakeover = takeover;
  }

  getYorbTakeover() {
    return this.yorbTakeover;
  }

  /** Returns the text that the user has to acknowledge, as one string for each paragraph. */
  getMspTakeoverAcknowledgeText() {
    return this.fill('msp-takeover.msp-takeover-acknowledgement.text');
  }

  getMspTakeoverAddText() {
    return this.fill('msp-takeover.msp-takeover-add.text');
  }

  private fill(key: string): string[] {
    const { yorbName, yorbUserName } = this.yorbTakeover ?? {};
    return this.replacePipe.transform([this.translateService.instant(key) as string | string[]].flat(), {
      yorbName,
      yorbUserName,
    });
  }
}
