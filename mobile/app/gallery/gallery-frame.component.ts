import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Theme, ThemingService } from '@mobile/shell/theming.service';

/**
 * The layout of both gallery pages, with buttons for the theme and the text size. `?theme=light` starts with the light
 * theme.
 */
@Component({
  selector: 'app-gallery-frame',
  imports: [IonContent, RouterLink],
  host: { class: 'ion-page' },
  template: `
    <header>
      <div class="bar">
        <h1 class="bar-title">Gallery</h1>
        <a class="bar-button" [routerLink]="other()[1]">{{ other()[0] }}</a>
        <button type="button" class="bar-button" aria-label="Text size" (click)="enlarge()">A+</button>
        <button type="button" class="bar-button" aria-label="Theme" (click)="switchTheme()">◐</button>
      </div>
    </header>
    <ion-content><ng-content /></ion-content>
  `,
})
export class GalleryFrameComponent {
  private readonly theming = inject(ThemingService);
  private readonly theme = toSignal(this.theming.theme);

  readonly other = input.required<[string, string]>();

  constructor() {
    if (inject(ActivatedRoute).snapshot.queryParamMap.get('theme') === 'light') this.theming.enableLightTheme();
    else this.theming.enableDarkTheme();
  }

  protected switchTheme() {
    if (this.theme() === Theme.DarkTheme) this.theming.enableLightTheme();
    else this.theming.enableDarkTheme();
  }

  protected enlarge() {
    const { style } = document.documentElement;
    style.fontSize = style.fontSize ? '' : '150%';
  }
}
