import { AppLocale } from '@common/core/app-locale';
import type { FormattedText } from '@common/core/formatted-text';
import { DeviceFamilyEnum } from '@common/devices/device-family-enum';
import { TranslateService } from '@ngx-translate/core';

interface PartialDeviceSupport {
  /** Returns the families of the site's devices that lack the capability, although the site has it. */
  getUnsupportedDeviceFamilies(capability: string): Iterable<DeviceFamilyEnum>;
}

/** Lists the devices that don't support a feature of the site, for texts with the placeholder `productList`. */
export class PartialSupportFormatter {
  constructor(
    private readonly capabilitiesService: PartialDeviceSupport,
    private readonly translateService: TranslateService,
  ) {}

  getPartialSupportText(key: string, capability: string): string {
    const productList = this.getProductList(capability);
    return productList && this.translateService.instant(key, { productList });
  }

  getPartialSupportTextFormatted(key: string, capability: string): FormattedText | undefined {
    const text = this.getProductList(capability);
    return text ? { textTemplate: key, replace: { productList: { text } } } : undefined;
  }

  getProductList(capability: string) {
    const families = [...this.capabilitiesService.getUnsupportedDeviceFamilies(capability)].sort((a, b) =>
      a.compareTo(b),
    );
    const names = families.map((family): string => this.translateService.instant(family.getIncompatibleStr()));
    return new Intl.ListFormat(AppLocale.getLocaleName(), { type: 'conjunction', style: 'long' }).format(names);
  }
}
