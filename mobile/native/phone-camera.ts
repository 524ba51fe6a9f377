import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';
import { PhonePermissions } from './phone-permissions';

/** The user has denied access to the camera or to the photos. */
export class PhotoRefusal extends Error {
  constructor(readonly permission: 'camera' | 'photos') {
    super(`${permission} may not be used`);
  }
}

/**
 * Texts of the prompt in which the user selects the camera or the library. The plugin's default texts are always in
 * English.
 */
export interface PhotoQuestion {
  title: string;
  library: string;
  camera: string;
  cancel: string;
}

/** Lets the user take a photo or choose one from the library. */
@Injectable({ providedIn: 'root' })
export class PhoneCamera {
  private readonly phone = inject(Phone);
  private readonly phonePermissions = inject(PhonePermissions);
  /**
   * Android can end the application while the camera is open. The photo then arrives at the next start, and the next
   * `getPhoto()` returns it.
   */
  private restored?: string;

  constructor() {
    if (!this.phone.isReal) return;
    this.phone
      .listen<{ pluginId: string; data?: { dataUrl?: string } }>(async next =>
        (await import('@capacitor/app')).App.addListener('appRestoredResult', next),
      )
      .subscribe(({ pluginId, data }) => pluginId === 'Camera' && (this.restored = data?.dataUrl));
  }

  /** Returns the photo as a data URL, or undefined if the user cancels. */
  async getPhoto(question: PhotoQuestion): Promise<string | undefined> {
    if (this.phone.isSimulated) return this.simulatePhoto(question);
    if (!this.phone.isReal) return chooseFile();
    const { restored } = this;
    this.restored = undefined;
    if (restored) return restored;
    const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera');
    try {
      const photo = await Camera.getPhoto({
        allowEditing: false,
        resultType: CameraResultType.DataUrl,
        saveToGallery: true,
        source: CameraSource.Prompt,
        promptLabelHeader: question.title,
        promptLabelPhoto: question.library,
        promptLabelPicture: question.camera,
        promptLabelCancel: question.cancel,
      });
      return photo.dataUrl;
    } catch (error) {
      // the plugin's errors differ only in their message
      const text = error instanceof Error ? error.message : '';
      if (!text || text.includes('cancel')) return undefined;
      if (!text.startsWith('User denied access')) throw error;
      throw new PhotoRefusal(text.includes('photos') ? 'photos' : 'camera');
    }
  }

  private async simulatePhoto({ title, library, camera }: PhotoQuestion): Promise<string | undefined> {
    const { chooseInSystemDialog, drawPhoto } = await import('./simulated-phone');
    const source = await chooseInSystemDialog<'camera' | 'photos'>(title, [
      { text: library, value: 'photos' },
      { text: camera, value: 'camera' },
    ]);
    if (!source) return undefined;
    if (!(await this.phonePermissions.request(source))) throw new PhotoRefusal(source);
    const photo = await chooseInSystemDialog(
      source === 'camera' ? 'Camera: what is in front of it?' : 'Which picture?',
      [
        { text: 'A photo of 4000 × 3000', value: drawPhoto },
        { text: 'A broken file', value: () => 'data:image/jpeg;base64,AAAA' },
      ],
    );
    return photo?.();
  }
}

/** Lets the user choose an image file, for plain browsers. */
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
