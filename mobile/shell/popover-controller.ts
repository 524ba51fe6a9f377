import { Injectable } from '@angular/core';
import { PopoverController as KitPopoverController } from '@ionic/angular/popover-controller';

/**
 * Ionic's controller has to be listed in the providers of the application, so it would be loaded at the start. This
 * subclass is `providedIn: 'root'` instead, so it is loaded with the first page that opens a popover.
 */
@Injectable({ providedIn: 'root' })
export class PopoverController extends KitPopoverController {}
