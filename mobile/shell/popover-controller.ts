import { Injectable } from '@angular/core';
import { PopoverController as KitPopoverController } from '@ionic/angular/popover-controller';

/**
 * Ionic's controller as a class of our own. This way, the code of the controller is loaded with the first page that
 * opens a popover, not at the start.
 */
@Injectable({ providedIn: 'root' })
export class PopoverController extends KitPopoverController {}
