import { noChange } from 'lit-html';
import { type ChildPart, Directive, type DirectiveResult, directive } from 'lit-html/directive.js';
import {
  getCommittedValue,
  insertPart,
  removePart,
  setChildPartValue,
  setCommittedValue,
} from 'lit-html/directive-helpers.js';

type Each<Item> = (item: Item, index: number) => unknown;
type List<Item> = [items: readonly Item[], getKey: Each<Item>, draw: Each<Item>];

function remove(part: ChildPart): void {
  const end = part.endNode as ChildNode;
  removePart(part);
  end.remove();
}

class Repeat extends Directive {
  private keys: unknown[] = [];

  render(...[items, , draw]: List<unknown>): unknown {
    return items.map(draw);
  }

  override update(container: ChildPart, [items, getKey, draw]: List<unknown>) {
    const drawn = getCommittedValue(container) as ChildPart[] | undefined;
    const known = new Map(this.keys.map((key, index) => [key, index]));
    const values = items.map(draw);
    this.keys = items.map(getKey);
    // The page makes the first parts by itself.
    if (!Array.isArray(drawn)) return values;
    const kept = this.keys.map((key) => {
      const part = drawn[known.get(key) ?? -1];
      known.delete(key);
      return part as ChildPart | undefined;
    });
    const stays = new Set(kept);
    for (const part of drawn) if (!stays.has(part)) remove(part);
    // From the end, for each is put before the next.
    const parts: ChildPart[] = [];
    for (let i = values.length - 1; i >= 0; i--) {
      parts[i] = setChildPartValue(insertPart(container, parts[i + 1], kept[i]), values[i]);
    }
    setCommittedValue(container, parts);
    return noChange;
  }
}

/**
 * Draws a list whose things keep their elements, wherever they move, by their keys. The library's own directive of
 * that name leaves a node behind for each thing that goes: in an evening thousands.
 */
export const repeat = directive(Repeat) as <Item>(...list: List<Item>) => DirectiveResult;
