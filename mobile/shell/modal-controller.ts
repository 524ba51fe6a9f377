import { Injectable } from '@angular/core';
import { ModalController as KitModalController } from '@ionic/angular/modal-controller';

/** Ionic's controller as a class of our own, for the same reason as `PopoverController`. */
@Injectable({ providedIn: 'root' })
export class ModalController extends KitModalController {}
