import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';
import { PhonePermissions } from './phone-permissions';

/** The person doesn't let the application use the camera, or the pictures. */
export class PhotoRefusal extends Error {
  constructor(readonly permission: 'camera' | 'photos') {
    super(`${permission} may not be used`);
  }
}

/** Takes a picture, or one out of the library: the phone asks which. */
@Injectable({ providedIn: 'root' })
export class PhoneCamera {
  private readonly phone = inject(Phone);
  private readonly phonePermissions = inject(PhonePermissions);

  /** As a data URL; nothing when the person thinks better of it. */
  async getPhoto(): Promise<string | undefined> {
    if (this.phone.isPlayed) return this.playPhoto();
    if (!this.phone.isReal) return chooseFile();
    const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera');
    try {
      const photo = await Camera.getPhoto({ allowEditing: false, resultType: CameraResultType.DataUrl, saveToGallery: true, source: CameraSource.Prompt });
      return photo.dataUrl;
    } catch (error) {
      // the plugin tells by its text alone what happened
      const text = error instanceof Error ? error.message : '';
      if (!text || text.includes('cancel')) return undefined;
      throw new PhotoRefusal(text.includes('photos') ? 'photos' : 'camera');
    }
  }

  private async playPhoto(): Promise<string | undefined> {
    const { chooseAboveApplication, drawPhoto } = await import('./played-phone');
    const source = await chooseAboveApplication<'camera' | 'photos'>('Photo', [
      { text: 'From Photos', value: 'photos' },
      { text: 'Take Picture', value: 'camera' },
    ]);
    if (!source) return undefined;
    const isGranted = (await this.phonePermissions.isGranted(source)) || (await this.phonePermissions.request(source));
    if (!isGranted) throw new PhotoRefusal(source);
    const photo = await chooseAboveApplication(source === 'camera' ? 'Camera: what is in front of it?' : 'Which picture?', [
      { text: 'A photo of 4000 × 3000', value: drawPhoto },
      { text: 'A broken file', value: () => 'data:image/jpeg;base64,AAAA' },
    ]);
    return photo?.();
  }
}

/** A browser has files. */
function chooseFile(): Promise<string | undefined> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*' });
  return new Promise((resolve, reject) => {
    input.addEventListener('cancel', () => resolve(undefined));
    input.addEventListener('change', () => {
      const reader = new FileReader();
      reader.onload = () => resolve(reader.result as string);
      reader.onerror = () => reject(reader.error ?? new Error('the file cannot be read'));
      if (input.files?.[0]) reader.readAsDataURL(input.files[0]);
      else resolve(undefined);
    });
    input.click();
  });
}
