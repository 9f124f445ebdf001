/** The parts of a long list. Only those near the view are kept up to date. */
import { noChange } from 'lit-html';
import { type ChildPart, Directive, directive } from 'lit-html/directive.js';
import { redraw } from '../core/screen';

/** Box of a part → what stands in it. */
const parts = new WeakMap<Element, ListPart>();
let sight: IntersectionObserver | undefined;

/** The part in that box and its neighbours. They are drawn together, for they are next when the player scrolls. */
const findAround = (box: Element): ListPart[] =>
  [box.previousElementSibling, box, box.nextElementSibling].flatMap((one) => (one && parts.get(one)) ?? []);

function watchParts(): IntersectionObserver {
  sight ??= new IntersectionObserver((entries) => {
    for (const { target, isIntersecting } of entries) {
      // A window that is closed or covered comes back as the player left it.
      if (target.closest('[hidden], .covered')) continue;
      parts.get(target)!.isInView = isIntersecting;
      if (!isIntersecting) continue;
      target.classList.add('in-view');
      if (findAround(target).some(({ isBehind }) => isBehind)) redraw();
    }
  });
  return sight;
}

class ListPart extends Directive {
  isInView = false;
  /** Whether the latest drawing left it out. */
  isBehind = false;
  private items?: readonly unknown[];

  render(_items: readonly unknown[], draw: () => unknown, _isFirst: boolean, _isMarked: boolean): unknown {
    return draw();
  }

  override update(
    { parentNode }: ChildPart,
    [items, draw, isFirst, isMarked]: Parameters<ListPart['render']>,
  ) {
    const box = parentNode as Element;
    const last = this.items;
    if (!last) {
      parts.set(box, this);
      // A list may open at its top wherever the player left it, and must not show there how things once were.
      if (isFirst) this.isInView = true;
      else watchParts().observe(box);
    }
    // A part that left the view keeps its class until now: taken from it at once, the page would be laid out once more.
    box.classList.toggle('in-view', this.isInView);
    const isSame = last?.length === items.length && items.every((item, index) => item === last[index]);
    // What was chosen loses its mark at once, or whoever looks for the chosen one would find two.
    const wasMarked = box.getElementsByClassName('active').length > 0;
    this.isBehind = isSame && !isMarked && !wasMarked && !findAround(box).some(({ isInView }) => isInView);
    if (this.isBehind) return noChange;
    this.items = items;
    return draw();
  }
}

/**
 * Draws the items of one part, the only content of its box. Out of sight that is put off until the player scrolls
 * there, unless other items have come, or one of them is marked as chosen.
 */
export const listPart = directive(ListPart);
