import { DOCUMENT, inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** The names are the classes of the page, too. */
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

  /** Screens switch while they are being drawn, so the change waits for the next turn. */
  private enable(theme: Theme) {
    setTimeout(() => {
      this.theme.next(theme);
      // a class that is set again makes the browser style the whole page again
      if (this.page.classList.contains(theme)) return;
      this.page.classList.remove(...this.themes);
      this.page.classList.add(theme);
    });
  }
}
