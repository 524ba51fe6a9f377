import type { TranslateService } from '@ngx-translate/core';

type Translate = Pick<TranslateService, 'instant'>;

/** For searches that don't mind accents. */
export function stripDiacritics(text: string) {
  return text.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
}

/** Names from outside enter a text that is shown as markup through here, and through here only. */
export function escapeMarkup(text: string) {
  return text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
}

/** The name of a choice, marked as the default one. */
export function defaultEntityLabel(translate: Translate, key: string): string {
  return translate.instant('global-common.default-entity-template', { entityName: translate.instant(key) });
}

/** Of a text that ends with one already, too. */
export function textWithEllipsis(translate: Translate, key: string): string {
  const text: string = translate.instant(key);
  return translate.instant('global-common.text-with-ellipsis', { text: text.replace(/\s*(\.{3}|…)$/, '') });
}

/** Of a reply: one that is no text would show as "[object Object]". */
export const readName = (name?: string | null) => (typeof name === 'object' ? undefined : name);
