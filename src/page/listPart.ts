/** The parts of a long list. Only those near the view are kept up to date. */
import { noChange } from 'lit-html';
import { type ChildPart, Directive, directive } from 'lit-html/directive.js';
import { redraw } from '../core/screen';

/** So many parts on each side of what is in view are drawn anew with it: they are next when the player scrolls. */
const drawnBeside = 1;
/** So many of them the browser lays out with it. */
const shownBeside = 3;

/** Box of a part → what stands in it. */
const parts = new WeakMap<Element, ListPart>();
let sight: IntersectionObserver | undefined;

/** The parts up to so many places away from that box, its own among them. */
function findAround(box: Element, reach: number): ListPart[] {
  const boxes = [box];
  for (const side of ['previousElementSibling', 'nextElementSibling'] as const) {
    let next = box[side];
    for (let away = 1; next && away <= reach; away++, next = next[side]) boxes.push(next);
  }
  return boxes.flatMap((one) => parts.get(one) ?? []);
}

const isNear = (box: Element, reach: number) => findAround(box, reach).some(({ isInView }) => isInView);

function watchParts(): IntersectionObserver {
  return new IntersectionObserver((entries) => {
    for (const { target, isIntersecting } of entries) {
      // A window that is closed or covered comes back as the player left it.
      if (target.closest('[hidden], .covered')) continue;
      parts.get(target)!.isInView = isIntersecting;
      if (isIntersecting && findAround(target, drawnBeside).some(({ isBehind }) => isBehind)) redraw();
    }
  });
}

class ListPart extends Directive {
  isInView = false;
  /** Whether the latest drawing left it out. */
  isBehind = false;
  private items?: readonly unknown[];

  render(_items: readonly unknown[], draw: () => unknown, _isFirst: boolean): unknown {
    return draw();
  }

  override update({ parentNode }: ChildPart, [items, draw, isFirst]: Parameters<ListPart['render']>) {
    const box = parentNode as Element;
    const last = this.items;
    if (!last) {
      parts.set(box, this);
      // A list may open at its top wherever the player left it, and must not show there how things once were.
      this.isInView = isFirst;
      sight ??= watchParts();
      if (!isFirst) sight.observe(box);
    }
    box.classList.toggle('near', isNear(box, shownBeside));
    const isSame = last?.length === items.length && items.every((item, index) => item === last[index]);
    this.isBehind = isSame && !isNear(box, drawnBeside);
    if (this.isBehind) return noChange;
    this.items = items;
    return draw();
  }
}

/**
 * Draws the items of one part, the only content of its box. Out of sight that is put off until the player scrolls
 * there, unless other items have come.
 */
export const listPart = directive(ListPart);
