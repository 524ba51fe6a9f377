import { Component } from '@angular/core';
import { ApiSitePermission } from '@common/wire/access';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { PORT_EDITOR } from '@mobile/site/port-editors';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { injectRadiusConfigType, injectRadiusSettings } from '../radius-settings';
import { NasIpPageBase } from './nas-ip-page-base';
import { NasIpComponent } from './nas-ip.component';

/** The source address of RADIUS requests for a network or for the ports. */
@Component({
  selector: 'app-nas-ip-page',
  imports: [PAGE_PARTS, NasIpComponent],
  providers: [PORT_EDITOR, WIRELESS_NETWORK_EDITOR],
  templateUrl: './nas-ip.page.html',
})
export class NasIpPage extends NasIpPageBase {
  protected readonly radiusSettings = injectRadiusSettings(injectRadiusConfigType());
  protected readonly permission = ApiSitePermission.NetworkUpdateAll;
}
