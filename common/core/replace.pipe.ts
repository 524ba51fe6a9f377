import { Pipe, PipeTransform } from '@angular/core';

export type Replacements = Record<string, unknown>;

/** Fills `{{name}}` placeholders of a text that has been translated already. */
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

/** In one go: a device may be called like a placeholder. */
function fill(text: string, replacements: Replacements) {
  return text.replace(/{{(.+?)}}/g, (placeholder, name: string) =>
    Object.hasOwn(replacements, name) ? String(replacements[name] ?? '') : placeholder,
  );
}
