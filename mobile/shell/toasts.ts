// A file of its own, so that the control kit's toast is loaded when the first one is shown.
export { ToastController } from '@ionic/angular/toast-controller';
