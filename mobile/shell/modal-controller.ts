import { Injectable } from '@angular/core';
import { ModalController as KitModalController } from '@ionic/angular/modal-controller';

/**
 * Ionic's controller has to be listed in the providers of the application, so it would be loaded at the start. This
 * subclass is `providedIn: 'root'` instead, so it is loaded with the first page that opens a modal.
 */
@Injectable({ providedIn: 'root' })
export class ModalController extends KitModalController {}
