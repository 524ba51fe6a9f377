import { Component, inject } from '@angular/core';
import { EnvironmentConfigService } from '@common/backend/config.service';
import { WhiteLabellingEnum } from '@common/backend/white-labelling-enum';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { appVersion } from '@mobile/app/app-version';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { LoginService } from '@mobile/shell/login.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * The first screen. The application shows nothing until the imports of this screen have loaded, so import only what it
 * displays.
 */
@Component({
  selector: 'app-welcome',
  imports: [ButtonSquareComponent, IonContent, TranslatePipe],
  templateUrl: './welcome.page.html',
  styleUrl: './welcome.page.scss',
})
export class WelcomePage {
  private readonly loginService = inject(LoginService);
  private readonly navController = inject(NavController);
  private readonly themingService = inject(ThemingService);
  private readonly isPartnerBrand = inject(EnvironmentConfigService).whiteLabelling === WhiteLabellingEnum.CORVALO;

  /** The version of the application on a phone. False in a browser. */
  protected readonly version = inject(PlatformService).isMobileOnDevice && appVersion.version;
  protected isLightTheme = false;
  protected themeClass = '';

  ionViewWillEnter() {
    this.loginService.clearCredentials();
    if (this.isPartnerBrand) {
      this.themingService.enableLightTheme();
      this.themeClass = 'light-theme';
      this.isLightTheme = true;
    } else {
      this.themingService.enableDarkTheme();
    }
  }

  protected showHelp() {
    void this.navController.navigateForward('/help/help-welcome');
  }

  protected createAccount() {
    this.goTo('/create-account');
  }

  protected login() {
    this.goTo('/login');
  }

  /** Darkens the header before the transition, because the next screen is dark. */
  private goTo(address: string) {
    this.isLightTheme = false;
    setTimeout(() => void this.navController.navigateRoot(address, { animated: true, animationDirection: 'forward' }));
  }
}
