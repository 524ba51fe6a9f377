import { DOCUMENT, inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** The values are also the CSS classes of the page. */
export enum Theme {
  DarkTheme = 'dark-theme',
  LightTheme = 'light-theme',
}

@Injectable({ providedIn: 'root' })
export class ThemingService {
  private readonly page = inject(DOCUMENT).body;

  readonly themes = [Theme.DarkTheme, Theme.LightTheme];
  readonly theme = new BehaviorSubject(Theme.LightTheme);

  enableDarkTheme() {
    this.enable(Theme.DarkTheme);
  }

  enableLightTheme() {
    this.enable(Theme.LightTheme);
  }

  /** Delays the change, because pages call this while they are being rendered. */
  private enable(theme: Theme) {
    setTimeout(() => {
      this.theme.next(theme);
      // setting the same class again would make the browser recalculate all styles
      if (this.page.classList.contains(theme)) return;
      this.page.classList.remove(...this.themes);
      this.page.classList.add(theme);
    });
  }
}
