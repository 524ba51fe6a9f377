import { inject, Injectable } from '@angular/core';
import { TopologyOrientationEnum } from '@common/topology/topology-orientation-enum';
import { PhoneStorage } from '@mobile/native/phone-storage';

export interface SiteTopologySettings {
  explodeStack: boolean;
  orientation: TopologyOrientationEnum;
}

const KEY = 'site-topology';

/** How the person wants to see topologies, on this phone. */
@Injectable({ providedIn: 'root' })
export class SiteTopologySettingsService {
  private readonly phoneStorage = inject(PhoneStorage);

  async readSettings(): Promise<SiteTopologySettings> {
    const stored = await this.phoneStorage.get<Partial<SiteTopologySettings>>(KEY).catch(() => undefined);
    const isTopBottom = stored?.orientation === TopologyOrientationEnum.TOP_BOTTOM;
    return {
      explodeStack: stored?.explodeStack === true,
      orientation: isTopBottom ? TopologyOrientationEnum.TOP_BOTTOM : TopologyOrientationEnum.LEFT_RIGHT,
    };
  }

  saveSettings({ explodeStack, orientation }: SiteTopologySettings) {
    // the view has turned already: next time it starts as before
    void this.phoneStorage.set(KEY, { explodeStack, orientation }).catch(() => undefined);
  }
}
