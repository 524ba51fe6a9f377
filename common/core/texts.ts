import type { TranslateService } from '@ngx-translate/core';

type Translate = Pick<TranslateService, 'instant'>;

/** Removes accents, so that searches can ignore them. */
export function stripDiacritics(text: string) {
  return text.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
}

/** Escapes a text for use in HTML. Use it for all names that come from outside, such as device names. */
export function escapeMarkup(text: string) {
  return text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
}

/** Returns the translated name of a choice, marked as the default: "Automatic (default)". */
export function defaultEntityLabel(translate: Translate, key: string): string {
  return translate.instant('global-common.default-entity-template', { entityName: translate.instant(key) });
}

/** Adds an ellipsis to the translated text, unless it already ends with one. */
export function textWithEllipsis(translate: Translate, key: string): string {
  const text: string = translate.instant(key);
  return translate.instant('global-common.text-with-ellipsis', { text: text.replace(/\s*(\.{3}|…)$/, '') });
}

/** Ignores a name that is an object, which would be displayed as "[object Object]". */
export const readName = (name?: string | null) => (typeof name === 'object' ? undefined : name);
