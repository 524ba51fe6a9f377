import { inject, Injectable } from '@angular/core';
import { TopologyOrientationEnum } from '@common/topology/topology-orientation-enum';
import { PhoneStorage } from '@mobile/native/phone-storage';

export interface SiteTopologySettings {
  explodeStack: boolean;
  orientation: TopologyOrientationEnum;
}

const KEY = 'site-topology';

/** The user's display settings for topologies, stored on the phone. */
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
    // ignores errors: the view has already changed, and only the next start would show the old setting
    void this.phoneStorage.set(KEY, { explodeStack, orientation }).catch(() => undefined);
  }
}
