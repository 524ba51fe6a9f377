import { InternalPortalSettings } from '@common/guest-portal/internal-portal-settings';

const LONGEST_SIDE = 160;
const STEP = 2;

/**
 * Returns the picture as a data URL, reduced to the largest size that the guest portal accepts. Throws if it can't be
 * decoded.
 */
export async function toLogo(photo: string): Promise<string> {
  const picture = new Image();
  picture.src = photo;
  await picture.decode();
  let side = LONGEST_SIDE;
  let logo = resizeImage(picture, side);
  while (logo.length > InternalPortalSettings.LOGO_IMAGE_MAXIMUM_SIZE_IN_BITS && side > STEP)
    logo = resizeImage(picture, (side -= STEP));
  return logo;
}

/** Calculates the size with the given longest side. Smaller pictures keep their size. */
export function scaleTo(side: number, { width, height }: { width: number; height: number }) {
  const scale = Math.min(1, side / Math.max(width, height));
  return [width, height].map(length => Math.max(1, Math.round(length * scale)));
}

function resizeImage(picture: HTMLImageElement, side: number) {
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = scaleTo(side, { width: picture.naturalWidth, height: picture.naturalHeight });
  const context = canvas.getContext('2d')!;
  // otherwise, transparent parts would become black, because JPEG has no transparency
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL('image/jpeg');
}
