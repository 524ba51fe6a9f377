import { Component, inject, signal } from '@angular/core';
import { CollapsibleHelpComponent } from '@mobile/blocks/collapsible-help.component';
import { NavigationTab, NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { TranslateService } from '@ngx-translate/core';

@Component({
  selector: 'app-navigation-demo',
  imports: [CollapsibleHelpComponent, NavigationTabsComponent],
  template: `
    <app-navigation-tabs
      [selectTabs]="tabs"
      [selectedTabId]="selected()"
      (changeSelectedTab)="selected.set($event.id)"
    />
    <app-navigation-tabs
      selectedTabId="a"
      [selectTabs]="[
        { id: 'a', text: 'Verbindungen' },
        { id: 'b', text: 'Sicherheitsbedrohungen' },
        { id: 'c', text: 'Anwendungen' },
      ]"
    />
    <app-collapsible-help
      textKey="gallery-help"
      idPrefix="gallery"
      [linkPages]="[{ id: 0, route: '/gallery', state: { initialIndexSection: 0 } }]"
      [initialIndexSection]="1"
      [hiddenSections]="[2]"
    >
      <ng-template let-id="id"
        ><p class="description-grayed">Additional content of {{ id }}</p></ng-template
      >
    </app-collapsible-help>
  `,
})
export default class NavigationDemo {
  protected readonly selected = signal('clients');
  protected readonly tabs: NavigationTab[] = [
    { id: 'clients', text: 'Clients', iconClass: 'qv-client' },
    { id: 'watched', text: 'Watched', iconClass: 'qv-client-watchlist' },
    { id: 'blocked', text: 'Blocked', iconClass: 'qv-client-blocked' },
  ];

  constructor() {
    const translate = inject(TranslateService);
    const sections = [
      { _id: 'lights', title: 'What the lights mean', text: ['Green: all is <b>well</b>.', 'Amber: look closer.'] },
      {
        _id: 'power',
        title: 'Wie das Gerät mit Strom versorgt wird',
        text: ['See {{link-0}} for the colours.'],
        links: ['what the lights mean'],
      },
      { _id: 'hidden', title: 'Hidden', text: [] },
    ];
    translate.setTranslation(translate.getCurrentLang() ?? 'en', { 'gallery-help': { title: 'Help', sections } }, true);
  }
}
