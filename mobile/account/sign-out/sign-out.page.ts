import { Component, inject } from '@angular/core';
import { TessupClientService } from '@common/account/tessup-client.service';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { ThemingService } from '@mobile/shell/theming.service';

const SPINNER_MS = 2_000;

/** Shows a spinner while the user is being signed out, then opens the login screen. */
@Component({ selector: 'app-sign-out', template: '' })
export class SignOutPage {
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly navController = inject(NavController);
  private readonly tessupClientService = inject(TessupClientService);
  private readonly themingService = inject(ThemingService);

  async ionViewWillEnter() {
    this.themingService.enableDarkTheme();
    await this.loadingSpinnerService.present('', SPINNER_MS);
    this.tessupClientService.logout().subscribe(() => void this.navController.navigateRoot('/login'));
  }
}
