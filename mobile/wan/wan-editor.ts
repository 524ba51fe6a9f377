import { Injectable } from '@angular/core';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import type { WanForm } from '@common/wan/wan-form';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** The form service that all pages of an internet connection share. */
@Injectable()
export class NetworksListFormEditService extends PageFormEditionService<WanForm> {}

export const WAN_EDITOR = sharedByPages(DependenciesService, EditionStateService, NetworksListFormEditService);
