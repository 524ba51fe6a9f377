// A separate file, so that Ionic's toast isn't loaded at the start.
export { ToastController } from '@ionic/angular/toast-controller';
