import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { ServiceHealthStatus } from '@common/backend/service-health-status';
import { PhoneApp } from '@mobile/native/phone-app';
import { PhoneNetwork } from '@mobile/native/phone-network';

/** Monitors the connection of the phone. Pauses while the application is in the background. */
@Injectable({ providedIn: 'root' })
export class MobileConnectivityService extends ConnectivityService {
  private readonly navController = inject(NavController);
  private readonly phoneApp = inject(PhoneApp);
  private readonly phoneNetwork = inject(PhoneNetwork);

  override initConnectivityService() {
    this.startHealthPolling();
    this.phoneApp.isActive.subscribe(isActive => (this.isPaused = !isActive));
    void this.warnWithoutConnection();
    this.phoneNetwork.isConnected.subscribe(isConnected => {
      if (isConnected) this.logger.info('network connection recovered or changed');
      else this.logger.error('network connection lost or changed');
      this.verifyHealthStatus(true);
    });
    this.observeConnectivityIssues();
  }

  protected override handleHealthStatus(health: ServiceHealthStatus) {
    void this.navController.navigateRoot('/cvn-service-unavailable', { state: { health } });
  }

  protected override getOperationFailedKey(issue: RequestErrorEnum) {
    if (issue === RequestErrorEnum.GONE) return this.goneKey;
    if (issue === RequestErrorEnum.REFUSED) return this.refusedKey;
    return issue === RequestErrorEnum.UPDATE_FAILED ? this.updateFailedKey : this.operationFailedKey;
  }

  private async warnWithoutConnection() {
    if (await this.phoneNetwork.hasConnection().catch(() => true)) return;
    this.logger.error('network connection not available');
    this.showConnectivityLostNotification();
  }
}
