import { html } from 'lit-html';
import { close } from '../../core/screen';
import { button, empty, grid, section } from '../../page/parts';
import type { View } from '../../page/view';
import { attach, getAttachable } from '../attachment';
import { getBagItemById } from '../bag';
import type { ElementInstance } from '../types';
import { getItemInfo } from './info';
import { pieceTile } from './tile';

let blank = '';
let weapon = '';

function forget(): void {
  blank = '';
  weapon = '';
}

function choose({ id, isBow }: ElementInstance): void {
  if (isBow) blank = id;
  else weapon = id;
}

const pane = (title: string, id: string, hint: string) => {
  const piece = getBagItemById(id);
  return html`<div>${section(title)}${piece ? getItemInfo(piece, { title: true }) : empty(hint)}</div>`;
};

/** Where elves make their bows. */
export const naturalAttachment: View = {
  name: 'natural-attachment',
  kind: 'window',
  title: '自然附着',
  onClose() {
    forget();
    close('natural-attachment');
  },
  draw() {
    const pieces = getAttachable();
    return html`<div class="panes">
        ${pane('弓胚', blank, '点击下方的弓胚')}${pane('武器', weapon, '点击下方的武器')}
      </div>
      ${section('选择弓胚和武器')}
      ${
        pieces.length
          ? grid(
              pieces.map((piece) =>
                pieceTile(piece, choose, { active: piece.id === blank || piece.id === weapon }),
              ),
            )
          : empty('背包中没有弓胚和武器')
      }`;
  },
  foot: () =>
    html`${button(
      '自然附着',
      () => {
        attach(blank, weapon);
        if (!getBagItemById(weapon)) forget();
      },
      { kind: 'main' },
    )}`,
};
