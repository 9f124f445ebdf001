import DOMPurify from 'dompurify';
import { ink } from './ink';

const colors = /^\s*color\s*:\s*([#\w(),.%\s-]+);?\s*$/i;
const keptTexts = 2_000;
const cleaned = new Map<string, string>();
let ready = false;

/** What a text may hold, wherever it comes from: its structure, bold, colours, codex links and the few buttons. */
const allowed = {
  ALLOWED_TAGS: ['br', 'b', 'span', 'a', 'button', 'p', 'h4', 'h5', 'ul', 'li', 'hr'],
  ALLOWED_ATTR: ['class', 'style', 'role', 'tabindex', 'aria-label', 'type'],
  ALLOW_DATA_ATTR: true,
};

/** The classes that the game writes into texts. With any other a stored line could cover the whole page. */
const classes = new Set([
  'red',
  'running',
  'task-name',
  'to-cybernet',
  'see-dlc',
  'see-festival',
  'sold',
  'monster-affixes',
  'un-rubbish',
]);

/**
 * Of styles only colours stay, each brought to a lightness that can be read on the page. The magnifying glass
 * of a codex link is drawn by the styles, quieter than the coloured one of the phone's font.
 */
function addHook(): void {
  ready = true;
  DOMPurify.addHook('afterSanitizeAttributes', (element) => {
    element.classList.remove(...[...element.classList].filter((name) => !classes.has(name)));
    if (element.matches('.to-cybernet') && element.textContent === '🔍') {
      element.textContent = '';
      element.classList.add('glass');
    }
    const color = element.getAttribute('style')?.match(colors)?.[1];
    element.removeAttribute('style');
    if (!color) return;
    element.setAttribute('style', ink(color));
    element.classList.add('ink');
  });
}

/** Links to the codex, exactly as the game writes them. */
const links =
  /<a class="to-cybernet" (role="button" tabindex="0" data-name="[^"<>]*" aria-label="[^"<>]*")>🔍<\/a>/g;

function sanitize(html: string): string {
  if (!ready) addHook();
  return DOMPurify.sanitize(html, allowed);
}

/** Markup from a record or a file, reduced to what a text may hold. */
export function clean(html: string): string {
  if (!/[<&]/.test(html)) return html;
  const known = cleaned.get(html);
  if (known !== undefined) return known;
  // Most markup is nothing but links, and to take all of it apart would cost more than the rest of a window.
  const isPlain = !/[<&]/.test(html.replace(links, '').replaceAll('<br>', ''));
  const safe = isPlain ? html.replace(links, '<a class="to-cybernet glass" $1></a>') : sanitize(html);
  if (cleaned.size >= keptTexts) cleaned.clear();
  cleaned.set(html, safe);
  return safe;
}
