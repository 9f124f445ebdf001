import DOMPurify from 'dompurify';

const colors = /^\s*(?:background-)?color\s*:\s*[#\w(),.%\s-]+;?\s*$/i;
const keptTexts = 2_000;
const cleaned = new Map<string, string>();
let ready = false;

/** What a text may hold, wherever it comes from: breaks, bold, colours, codex links and the few buttons. */
const allowed = {
  ALLOWED_TAGS: ['br', 'b', 'span', 'a', 'button'],
  ALLOWED_ATTR: ['class', 'style', 'role', 'tabindex', 'aria-label', 'type'],
  ALLOW_DATA_ATTR: true,
};

function allowColorsOnly(): void {
  ready = true;
  DOMPurify.addHook('uponSanitizeAttribute', (_element, attribute) => {
    if (attribute.attrName === 'style' && !colors.test(attribute.attrValue)) attribute.keepAttr = false;
  });
}

/** Markup from a record or a file, reduced to what a text may hold. */
export function clean(html: string): string {
  if (!/[<&]/.test(html)) return html;
  const known = cleaned.get(html);
  if (known !== undefined) return known;
  if (!ready) allowColorsOnly();
  const safe = DOMPurify.sanitize(html, allowed);
  if (cleaned.size >= keptTexts) cleaned.clear();
  cleaned.set(html, safe);
  return safe;
}
