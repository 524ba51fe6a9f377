/**
 * Makes Ionic treat this browser as a phone: sets Ionic's platforms and style, and makes Ionic listen to the back
 * button.
 */
export function applyPhonePlatform(platform: 'android' | 'ios') {
  const kit = ((window as { Ionic?: { platforms?: string[] } }).Ionic ??= {});
  const page = document.documentElement;
  page.classList.remove(...(kit.platforms ?? []).map(name => `plt-${name}`), 'ios', 'md');
  kit.platforms = [platform, ...(platform === 'ios' ? ['iphone'] : []), 'capacitor', 'mobile', 'hybrid'];
  page.classList.add(...kit.platforms.map(name => `plt-${name}`), platform === 'ios' ? 'ios' : 'md');
  page.setAttribute('mode', platform === 'ios' ? 'ios' : 'md');
}

/** Shows a banner above the application, like a notification of the phone. */
export function showSystemBanner(title: string, text: string, onTap: () => void = () => undefined) {
  const banner = document.createElement('button');
  banner.className = 'simulated-phone-banner';
  banner.style.cssText =
    'position:fixed;z-index:100000;top:8px;left:8px;right:8px;max-width:420px;margin:auto;padding:12px 16px;border:0;border-radius:16px;' +
    'background:#2b2f36;color:#fff;font:14px/1.4 system-ui,sans-serif;text-align:start;box-shadow:0 6px 24px #0006';
  const heading = banner.appendChild(document.createElement('strong'));
  heading.textContent = title;
  banner.appendChild(document.createElement('div')).textContent = text;
  const timer = setTimeout(() => banner.remove(), 6000);
  banner.addEventListener('click', () => {
    clearTimeout(timer);
    banner.remove();
    onTap();
  });
  document.body.append(banner);
}

/** Asks a yes-or-no question in a dialog like those of the phone, for example for a permission. */
export const askInSystemDialog = async (question: string, yes: string, no: string) =>
  !!(await chooseInSystemDialog(question, [
    { text: yes, value: true },
    { text: no, value: false },
  ]));

/** Shows a dialog with a button for each choice. Returns undefined if the user closes the dialog. */
export function chooseInSystemDialog<T>(
  question: string,
  choices: { text: string; value: T }[],
): Promise<T | undefined> {
  const dialog = document.createElement('dialog');
  dialog.className = 'simulated-phone-dialog';
  dialog.style.cssText =
    'z-index:100000;width:min(320px,86vw);padding:20px;border:0;border-radius:20px;background:#2b2f36;color:#fff;font:16px/1.4 system-ui,sans-serif';
  dialog.appendChild(document.createElement('p')).textContent = question;
  return new Promise(resolve => {
    const answer = (value?: T) => {
      dialog.remove();
      resolve(value);
    };
    for (const { text, value } of choices) {
      const button = dialog.appendChild(document.createElement('button'));
      button.style.cssText =
        'display:block;width:100%;min-height:44px;margin-top:8px;border:0;border-radius:12px;background:#fff2;color:inherit;font:inherit';
      button.textContent = text;
      button.addEventListener('click', () => answer(value));
    }
    dialog.addEventListener('cancel', () => answer());
    document.body.append(dialog);
    dialog.showModal();
  });
}

/** Draws the photo that the simulated camera takes. */
export function drawPhoto(): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 });
  const context = canvas.getContext('2d')!;
  const sky = context.createLinearGradient(0, 0, 0, canvas.height);
  sky.addColorStop(0, '#2b6cb0');
  sky.addColorStop(1, '#fbd38d');
  context.fillStyle = sky;
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.fillStyle = '#fff';
  context.beginPath();
  context.arc(2900, 900, 420, 0, 2 * Math.PI);
  context.fill();
  return canvas.toDataURL('image/jpeg');
}
