import { Injectable } from '@angular/core';

import { FormEditionService } from './form-edition.service';
import type { FormModelBase } from './form-model-base';

/** For a screen that shows by itself what came of a save. */
@Injectable()
export class PageFormEditionService<M extends FormModelBase = FormModelBase> extends FormEditionService<M> {
  protected override readonly shouldShowNotifications = false;
}
