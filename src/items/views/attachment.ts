/*
 * Draws a window that joins a bow blank and a weapon: taps in the list fill two panes, and the
 * foot button passes both ids to `attach`. Only ids are held, so each draw looks the pieces up
 * anew.
 */
import { close } from '../../core/screen';
import { button } from '../../page/parts';
import type { View } from '../../page/view';
import { attach, getAttachable } from '../attachment';
import { getBagItemById } from '../bag';
import type { ElementInstance } from '../types';
import { pairBench } from './bench';

let blank = '';
let weapon = '';

function forget(): void {
  blank = '';
  weapon = '';
}

/**
 * `isBow` alone picks the pane; a second tap of the same kind replaces the first.
 */
function choose({ id, isBow }: ElementInstance): void {
  if (isBow) blank = id;
  else weapon = id;
}

/** Where elves make their bows. */
export const naturalAttachment: View = {
  name: 'natural-attachment',
  kind: 'window',
  title: '自然附着',
  onClose() {
    forget();
    close('natural-attachment');
  },
  draw: () =>
    pairBench(
      'natural-attachment',
      [
        ['弓胚', getBagItemById(blank), '点击列表中的弓胚'],
        ['武器', getBagItemById(weapon), '点击列表中的武器'],
      ],
      getAttachable(),
      choose,
      '背包中没有弓胚和武器',
    ),
  foot: () =>
    button(
      '自然附着',
      () => {
        attach(blank, weapon);
        // While the weapon is still in the bag, both choices stay for another tap.
        if (weapon && !getBagItemById(weapon)) forget();
      },
      { kind: blank && weapon ? 'main' : 'plain' },
    ),
};
