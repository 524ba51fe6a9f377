/** A text template whose placeholders are replaced with texts in a style of their own, such as names in bold. */
export interface FormattedText {
  /** The translation key of a text or of a list of rows. */
  textTemplate?: string;
  replace?: Record<string, string | number | TextReplacement | null | undefined>;
  className?: string;
  rowSeparator?: 'paragraph' | 'newline';
}

export interface TextReplacement {
  text: string;
  className?: string;
  isEntityName?: boolean;
}

export interface TextFragment {
  type: 'text' | 'newline' | 'paragraph';
  text?: string;
  className?: string;
}

export const ENTITY_NAME_CLASS = 'entity-name';
export const TEXT_BOLD_CLASS = 'text-bold';

export function toFragments(
  { replace = {}, className = '', rowSeparator }: FormattedText,
  rows: string[],
): TextFragment[] {
  return rows.flatMap((row, index) => [
    ...(index ? [{ type: rowSeparator === 'paragraph' ? 'paragraph' : 'newline' } as const] : []),
    ...fragmentsOf(row),
  ]);

  function fragmentsOf(row: string): TextFragment[] {
    const [first, ...others] = row.split('{{');
    const parts = others.flatMap(part => {
      const [name, ...text] = part.split('}}');
      return [replacementOf(replace[name.trim()]), plain(text.join('}}'))];
    });
    return [plain(first), ...parts].filter(fragment => fragment.text);
  }

  function plain(text: string): TextFragment {
    return { type: 'text', text, className };
  }
}

function replacementOf(value: string | number | TextReplacement | null | undefined): TextFragment {
  if (!value || typeof value !== 'object') return { type: 'text', text: value ? String(value) : '', className: '' };
  const classes = [value.className, value.isEntityName && `${ENTITY_NAME_CLASS} ${TEXT_BOLD_CLASS}`];
  return { type: 'text', text: value.text, className: classes.filter(Boolean).join(' ') };
}
