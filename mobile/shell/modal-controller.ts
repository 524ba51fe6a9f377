import { Injectable } from '@angular/core';
import { ModalController as KitModalController } from '@ionic/angular/modal-controller';

/** See `PopoverController`. */
@Injectable({ providedIn: 'root' })
export class ModalController extends KitModalController {}
