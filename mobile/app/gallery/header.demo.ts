import { Component } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { HeaderComponent, HeaderOptions } from '@mobile/blocks/header.component';

@Component({
  selector: 'app-header-demo',
  imports: [HeaderComponent],
  template: `
    <app-header [headerOptions]="{ headerTitleKey: 'Root page', hideBackButton: true }" />
    <app-header [headerOptions]="page" />
    <app-header [headerOptions]="page" [formGroup]="valid" />
    <app-header [headerOptions]="page" [editionStatus]="{ isEdited: true, isValid: false }" />
    <app-header
      [headerOptions]="{
        headerTitleKey: 'Geräteinstallationsassistent und Netzwerkeinstellungen',
        backButtonDefaultHref: '/gallery',
      }"
    />
  `,
})
export default class HeaderDemo {
  protected readonly page: HeaderOptions = {
    headerTitleKey: 'Lobby switch',
    backButtonDefaultHref: '/gallery',
    moreMenuOptions: {
      canShowOptions: true,
      menuItems: [
        { id: 'restart', label: 'Restart device', icon: 'qv-restart' },
        { id: 'list', label: 'Als Liste anzeigen', icon: 'qv-list', isSelected: true },
        { id: 'remove', label: 'Gerät aus der Bestandsliste dieses Standorts entfernen', icon: 'qv-trash' },
      ],
    },
  };
  protected readonly valid = new FormGroup({ name: new FormControl('Lobby', Validators.required) });

  constructor() {
    this.valid.markAsDirty();
  }
}
