import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRouterLink } from '@ionic/angular/ion-router-link';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Theme, ThemingService } from '@mobile/shell/theming.service';

/** Both pages of the gallery, with a switch for the theme and one for the text size. `?theme=light` opens it light. */
@Component({
  selector: 'app-gallery-frame',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonRouterLink, IonTitle, IonToolbar, RouterLink],
  host: { class: 'ion-page' },
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-title>Gallery</ion-title>
        <ion-buttons slot="end">
          <ion-button [routerLink]="other()[1]">{{ other()[0] }}</ion-button>
          <ion-button aria-label="Text size" (click)="enlarge()">A+</ion-button>
          <ion-button aria-label="Theme" (click)="switchTheme()">◐</ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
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
