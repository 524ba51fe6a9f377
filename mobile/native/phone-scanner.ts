import { inject, Injectable } from '@angular/core';

import type { DemoNearbyDevice } from '@common/wire/demo-phone';

import { Phone } from './phone';

/** Scans the codes on labels with the rear camera. */
@Injectable({ providedIn: 'root' })
export class PhoneScanner {
  private readonly phone = inject(Phone);

  /** Fails if the user closes the scanner without a code. */
  async scan(): Promise<string> {
    if (!this.phone.isReal) return this.simulateScan();
    const { CapacitorBarcodeScanner, CapacitorBarcodeScannerCameraDirection, CapacitorBarcodeScannerTypeHint } =
      await import('@capacitor/barcode-scanner');
    // accept every format: labels of older devices have a barcode
    const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
      hint: CapacitorBarcodeScannerTypeHint.ALL,
      cameraDirection: CapacitorBarcodeScannerCameraDirection.BACK,
    });
    return ScanResult;
  }

  private async simulateScan(): Promise<string> {
    const devices = (await (await fetch('/demo/phone/nearby')).json()) as DemoNearbyDevice[];
    const { chooseInSystemDialog } = await import('./simulated-phone');
    const label = await chooseInSystemDialog('Camera: which label is in front of it?', [
      ...devices.map(({ serialNumber, model }) => ({ text: `${model} ${serialNumber}`, value: serialNumber })),
      { text: 'Something else', value: 'https://example.com' },
    ]);
    if (!label) throw new Error('closed without a code');
    return label;
  }
}
