import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, inject, input, linkedSignal, TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { SafeHtmlPipe } from '@common/backend/safe-html.pipe';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';

import { PageHeaderComponent } from './page-header.component';

export interface HelpLinkPage {
  /** Position of the link on the page: 0 is the first link of the first visible section. */
  id: number;
  route: string;
  state?: { initialIndexSection?: number; [key: string]: unknown };
}

interface HelpSection {
  _id?: string;
  title: string;
  text: string[];
  links?: string[];
}

interface HelpEntry {
  title?: string;
  sections?: HelpSection[];
}

/**
 * A help page with sections, one of which is open. Its texts come from the translation files, so they may contain HTML.
 */
@Component({
  selector: 'app-collapsible-help',
  imports: [NgTemplateOutlet, PageHeaderComponent, SafeHtmlPipe],
  templateUrl: './collapsible-help.component.html',
  styleUrl: './collapsible-help.component.scss',
})
export class CollapsibleHelpComponent {
  private readonly translateService = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly language = toSignal(this.translateService.onLangChange);

  readonly textKey = input('');
  readonly idPrefix = input('');
  readonly linkPages = input<HelpLinkPage[]>([]);
  readonly initialIndexSection = input<number>();
  readonly hiddenSections = input<number[]>([]);

  protected readonly additionalContent = contentChild(TemplateRef);

  private readonly entry = computed(() => {
    this.language();
    return { title: this.read('title'), sections: this.read('sections') } as HelpEntry;
  });
  protected readonly title = computed(() => this.entry().title ?? '');
  protected readonly sections = computed(() => {
    let counter = 0;
    return (this.entry().sections ?? []).flatMap((section, index) => {
      if (this.hiddenSections().includes(index)) return [];
      const links = (section.links ?? []).map(
        text =>
          `<a role="link" tabindex="0" class="description-link" id="${this.idPrefix()}-link-${counter++}">${text}</a>`,
      );
      const text = section.text.map(paragraph =>
        links.reduce((filled, link, n) => filled.replaceAll(`{{link-${n}}}`, () => link), paragraph),
      );
      return [{ index, id: section._id, title: section.title, text }];
    });
  });
  protected readonly openSection = linkedSignal(() => this.initialIndexSection() ?? this.sections()[0]?.index ?? -1);

  protected followLink(event: Event) {
    const link = (event.target as HTMLElement).closest('.description-link');
    const page = this.linkPages().find(({ id }) => link?.id === `${this.idPrefix()}-link-${id}`);
    if (!page) return;
    if (!this.router.url.split(/[?#]/)[0].endsWith(page.route))
      void this.navController.navigateForward(page.route, { state: page.state });
    else if (page.state) this.openSection.set(page.state.initialIndexSection ?? -1);
  }

  private read(part: string): unknown {
    const key = `${this.textKey()}.${part}`;
    const found: unknown = this.translateService.instant(key);
    return found === key ? undefined : found;
  }
}
