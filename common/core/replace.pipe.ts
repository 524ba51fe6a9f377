import { Pipe, PipeTransform } from '@angular/core';

export type Replacements = Record<string, unknown>;

/** Replaces `{{name}}` placeholders in a translated text. */
@Pipe({ name: 'replace' })
export class ReplacePipe implements PipeTransform {
  transform(text: string, replacements: Replacements): string;
  transform(text: string[], replacements: Replacements): string[];
  transform<T extends string | string[] | null | undefined>(text: T, replacements: Replacements): T;
  transform(text: string | string[] | null | undefined, replacements: Replacements) {
    if (!text) return text;
    return Array.isArray(text) ? text.map(one => fill(one, replacements)) : fill(text, replacements);
  }
}

/**
 * Replaces all placeholders in one pass, because an inserted value, such as a device name, can look like a placeholder.
 */
function fill(text: string, replacements: Replacements) {
  return text.replace(/{{(.+?)}}/g, (placeholder, name: string) =>
    Object.hasOwn(replacements, name) ? String(replacements[name] ?? '') : placeholder,
  );
}
