import type { CDPSession, Page } from 'playwright-core';
import { expect } from 'vitest';
import { drawn } from './browser';

interface Stop {
  /** What is read out there. */
  words: string;
  /** The element. */
  id: number;
  /** Told by the page itself. */
  isTold: boolean;
}

const readTree = async (session: CDPSession) => (await session.send('Accessibility.getFullAXTree')).nodes;
type Node = Awaited<ReturnType<typeof readTree>>[number];

/** Where a phone's screen reader stops, by the rules of Chromium for Android, the older ones where they differ. */
function findStops(nodes: Node[]): Stop[] {
  const byId = new Map(nodes.map((node) => [node.nodeId, node]));
  const childrenOf = (node: Node): Node[] =>
    (node.childIds ?? []).flatMap((id) => {
      const child = byId.get(id);
      return child?.ignored ? childrenOf(child) : (child ?? []);
    });
  const roleOf = ({ role }: Node): string => role?.value ?? '';
  const isText = (node: Node) => ['StaticText', 'text', 'InlineTextBox', 'LineBreak'].includes(roleOf(node));
  const is = (state: 'focusable' | 'hidden', { properties = [] }: Node) =>
    properties.some(({ name, value }) => name === state && value.value);
  const takesFocus = (node: Node) => is('focusable', node);
  const holdsFocus = (node: Node): boolean =>
    childrenOf(node).some((child) => takesFocus(child) || holdsFocus(child));
  // A name takes the place of all that stands within.
  const wordsOf = (node: Node): string => node.name?.value || childrenOf(node).map(wordsOf).join(' ');
  const isStop = (node: Node) => {
    if (isText(node) || roleOf(node) === 'button') return true;
    if (holdsFocus(node)) return false;
    return takesFocus(node) || roleOf(node) === 'heading' || childrenOf(node).every(isText);
  };
  const walk = (node: Node, isTold: boolean): Stop[] => {
    if (is('hidden', node)) return [];
    if (isStop(node)) return [{ words: wordsOf(node), id: node.backendDOMNodeId!, isTold }];
    return childrenOf(node).flatMap((child) => walk(child, isTold || roleOf(node) === 'log'));
  };
  return walk(nodes[0], false).filter(({ words }) => words.trim());
}

/** Plays by the accessibility tree alone, as a reader on a phone hands it on. */
export async function startReader(page: Page) {
  const session = await page.context().newCDPSession(page);
  const look = async () => findStops(await readTree(session));
  return {
    /** All that can be come to, from the top down. */
    read: async () => (await look()).flatMap(({ words, isTold }) => (isTold ? [] : words)),
    /** What the page has told last. */
    hear: async () => (await look()).findLast(({ isTold }) => isTold)?.words ?? '',
    async press(name: string) {
      const comeTo = async () => {
        const stop = (await look()).find(({ words, isTold }) => !isTold && words.startsWith(name));
        // It may have gone by now, or wait for a choice.
        return stop && session.send('DOM.focus', { backendNodeId: stop.id }).catch(() => undefined);
      };
      await expect.poll(comeTo, { message: name }).toBeDefined();
      await page.keyboard.press('Enter');
      await drawn(page);
    },
  };
}
