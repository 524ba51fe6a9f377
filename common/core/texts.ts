import type { TranslateService } from '@ngx-translate/core';

type Translate = Pick<TranslateService, 'instant'>;

/** For searches that don't mind accents. */
export function stripDiacritics(text: string) {
  return text.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
}

/** The name of a choice, marked as the default one. */
export function defaultEntityLabel(translate: Translate, key: string): string {
  return translate.instant('global-common.default-entity-template', { entityName: translate.instant(key) });
}

export function textWithEllipsis(translate: Translate, key: string): string {
  return translate.instant('global-common.text-with-ellipsis', { text: translate.instant(key) });
}
