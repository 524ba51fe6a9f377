import { Injectable } from '@angular/core';
import { PopoverController as KitPopoverController } from '@ionic/angular/popover-controller';

/** Of the control kit. It comes with the first screen that opens one: the start of the application would wait for it. */
@Injectable({ providedIn: 'root' })
export class PopoverController extends KitPopoverController {}
