import { Component, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { NavController } from '@ionic/angular/nav-controller';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { CarouselComponent } from '@mobile/blocks/carousel.component';
import { CollapsibleHelpComponent } from '@mobile/blocks/collapsible-help.component';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { AssistantFrameComponent } from './assistant-frame.component';

abstract class AssistantPageBase {
  private readonly navController = inject(NavController);
  private readonly baseUrl = injectSitePath('inventory', 'extend-network');
  protected readonly hasGateway = inject(CapabilitiesService).isGatewayConfigurationSupported;

  protected open(path: string) {
    void this.navController.navigateForward(`${this.baseUrl}/${path}`);
  }

  protected openFirstPage() {
    this.open('add-new-devices');
  }
}

const SLIDES = `
  img {
    display: block;
    max-width: 60%;
    height: 10rem;
    margin: var(--qv-space-4) auto;
    object-fit: contain;
  }
  h2,
  p {
    margin: 0;
    padding: var(--qv-space-2) var(--qv-space-4);
  }
`;

@Component({
  selector: 'app-extend-assistant',
  imports: [AssistantFrameComponent, ButtonSquareComponent, TranslatePipe],
  template: `
    <app-assistant-frame
      pageName="extend-assistant"
      header="extend-assistant.header"
      icon="qv-intranet"
      [lines]="'extend-assistant.text' | translate"
    >
      <app-button-square
        type="primary"
        title="extend-assistant.button-cable"
        (buttonClick)="open('extend-assistant-wired')"
      />
      <app-button-square title="extend-assistant.button-air" (buttonClick)="open('extend-assistant-air')" />
    </app-assistant-frame>
  `,
})
export class ExtendAssistantPage extends AssistantPageBase {}

@Component({
  selector: 'app-extend-assistant-air',
  imports: [AssistantFrameComponent, ButtonSquareComponent, CarouselComponent, TextWithLinksComponent, TranslatePipe],
  template: `
    <app-assistant-frame pageName="extend-assistant-air" header="extend-assistant-air.header" icon="qv-wireless">
      <app-carousel assistant-body [pageCount]="2">
        <section>
          <img src="assets/img/ap-indoor.png" alt="" />
          <h2>{{ 'extend-assistant-air.position.title' | translate }}</h2>
          @for (text of $any('extend-assistant-air.position.text' | translate); track $index) {
            <p><app-text-with-links linkIdPrefix="link" [text]="text" [links]="links" /></p>
          }
        </section>
        <section>
          <img src="assets/img/ap-indoor-large.png" alt="" />
          <h2>{{ 'extend-assistant-air.power.title' | translate }}</h2>
          @for (
            text of $any('extend-assistant-air.power.text' + (hasGateway ? '-gateway' : '') | translate);
            track $index
          ) {
            <p>{{ text }}</p>
          }
        </section>
      </app-carousel>
      <app-button-square type="primary" title="global-common.continue" (buttonClick)="openFirstPage()" />
    </app-assistant-frame>
  `,
  styles: SLIDES,
})
export class ExtendAssistantAirPage extends AssistantPageBase {
  protected readonly links = toTextLinks(
    inject(TranslateService).instant('extend-assistant-air.position.links') as string[],
    () => this.open('extend-assistant-ap-placement'),
  );
}

@Component({
  selector: 'app-extend-assistant-wired',
  imports: [AssistantFrameComponent, ButtonSquareComponent, CarouselComponent, TranslatePipe],
  template: `
    <app-assistant-frame pageName="extend-assistant-wired" header="extend-assistant-wired.header" icon="qv-wire">
      <app-carousel assistant-body [pageCount]="slides.length">
        @for (slide of slides; track slide.title) {
          <section>
            <img alt="" [src]="'assets/img/' + slide.picture" />
            <h2>{{ slide.title | translate }}</h2>
            @for (text of $any(slide.text | translate); track $index) {
              <p>{{ text }}</p>
            }
          </section>
        }
      </app-carousel>
      <app-button-square type="primary" title="global-common.continue" (buttonClick)="openFirstPage()" />
    </app-assistant-frame>
  `,
  styles: SLIDES,
})
export class ExtendAssistantWiredPage extends AssistantPageBase {
  protected readonly slides = [
    {
      picture: this.hasGateway ? 'gateway-4p.png' : 'switch.png',
      title: 'extend-assistant-wired.connect.title',
      text: this.hasGateway
        ? 'extend-assistant-wired.connect-with-configured-gateway.text'
        : 'extend-assistant-wired.connect.text',
    },
    {
      picture: 'ap-indoor.png',
      title: 'extend-assistant-wired.power-access-point.title',
      text: 'extend-assistant-wired.power-access-point.text',
    },
    {
      picture: 'switch.png',
      title: 'extend-assistant-wired.power-switch.title',
      text: 'extend-assistant-wired.power-switch.text',
    },
    {
      picture: 'switch-stacking.png',
      title: 'extend-assistant-wired.stack.title',
      text: 'extend-assistant-wired.stack.text',
    },
  ];
}

@Component({
  selector: 'app-extend-assistant-ap-placement',
  imports: [AssistantFrameComponent, CollapsibleHelpComponent, TranslatePipe],
  template: `
    <app-assistant-frame pageName="help-over-the-air-ap-placement">
      <app-collapsible-help
        assistant-body
        textKey="help-over-the-air-ap-placement"
        idPrefix="help-over-the-air-ap-placement"
        [initialIndexSection]="0"
      >
        <ng-template>
          <ul>
            @for (bullet of $any('help-over-the-air-ap-placement.sections.0.bullets' | translate); track $index) {
              <li>
                <b>{{ bullet.title }}</b><br />{{ bullet.text }}
              </li>
            }
          </ul>
        </ng-template>
      </app-collapsible-help>
    </app-assistant-frame>
  `,
})
export class ExtendAssistantApPlacementPage {}
