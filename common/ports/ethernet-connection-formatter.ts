import { TranslateService } from '@ngx-translate/core';

import { EthernetDuplexEnum } from './ethernet-duplex-enum';
import { EthernetSpeedEnum } from './ethernet-speed-enum';

interface EthernetConnection {
  portSpeed?: EthernetSpeedEnum;
  duplex?: EthernetDuplexEnum;
}

export class EthernetConnectionFormatter {
  constructor(
    private readonly translateService: TranslateService,
    private readonly connection: EthernetConnection,
  ) {}

  /** Label and value, such as "Speed/Duplex" and "1 Gbps / Full-duplex". */
  getSpeedDuplex(): { label: string; description: string } | undefined {
    const { portSpeed, duplex } = this.connection;
    if (!portSpeed || portSpeed === EthernetSpeedEnum.UNKNOWN) return undefined;
    const speed = [portSpeed.getStr(), portSpeed.getUnit()]
      .filter(Boolean)
      .map(key => this.translate(key))
      .join(' ');
    if (!duplex) return { label: this.translate('ethernet-connection.label-speed'), description: speed };
    return {
      label: this.translate('ethernet-connection.label-speed-duplex'),
      description: `${speed} / ${this.translate(duplex.getStr())}`,
    };
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}
