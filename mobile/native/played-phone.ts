/** Makes the control kit take this browser for a phone: its platforms, its style and its wait for the back button follow. */
export function playPhone(platform: 'android' | 'ios') {
  const kit = ((window as { Ionic?: { platforms?: string[] } }).Ionic ??= {});
  const page = document.documentElement;
  page.classList.remove(...(kit.platforms ?? []).map(name => `plt-${name}`), 'ios', 'md');
  kit.platforms = [platform, ...(platform === 'ios' ? ['iphone'] : []), 'capacitor', 'mobile', 'hybrid'];
  page.classList.add(...kit.platforms.map(name => `plt-${name}`), platform === 'ios' ? 'ios' : 'md');
  page.setAttribute('mode', platform === 'ios' ? 'ios' : 'md');
}

/** What a phone shows above the application, such as a notification. */
export function showAboveApplication(title: string, text: string, onTap: () => void = () => undefined) {
  const banner = document.createElement('button');
  banner.className = 'played-phone-banner';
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
