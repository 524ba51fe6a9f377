import { Injectable } from '@angular/core';
import { ModalController as KitModalController } from '@ionic/angular/modal-controller';

/**
 * Ionic's controller as a class of our own, so that its code is loaded with the first page that opens a modal, not at
 * the start.
 */
@Injectable({ providedIn: 'root' })
export class ModalController extends KitModalController {}
