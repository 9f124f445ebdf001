/*
 * Builds a small SVG portrait of a resident and a block that sets it beside his words. The id and
 * name are hashed into one number, and shifted copies of it choose skin, hair and cut from fixed
 * lists, while type gives clothes and headgear and character gives eyes and mouth. speech is the
 * one export and calls portrait, so no face has to be stored.
 */
import { html, nothing, svg } from 'lit-html';
import type { Npc } from '../types';

/** A resident's face depends on his id, name, type and character alone, so it is always the same. */
const skins = ['#f3cfb0', '#e6b48c', '#c98e63', '#8f5f41'];
const hairs = ['#2c221e', '#5b3a26', '#9a6234', '#d3a85a', '#8f8a84', '#a3442c'];

/** The clothes tell the trade. */
const cloths: Record<string, string> = {
  行人: '#7a8b6f',
  商人: '#8c5a8f',
  猎人: '#4f7350',
  士兵: '#5d7288',
  冒险者: '#b0693a',
  善良商店: '#e9e2cb',
};

/**
 * Each piece needs the svg tag, since lit-html would otherwise create its paths outside the SVG
 * namespace.
 */
const cuts = [
  // Short.
  svg`<path d="M20 26c-1-11 5-16 12-16s13 5 12 16c-2-5-4-7-7-8-5 1-9 1-12 0-3 1-4 4-5 8z"/>`,
  // Parted, down to the ears.
  svg`<path d="M19 33c-3-15 3-24 13-24s16 9 13 24c-2-2-3-6-3-10-4 0-8-2-11-6-2 4-5 6-9 7 0 3-1 7-3 9z"/>`,
  // Tied up.
  svg`<circle cx="32" cy="8" r="5"/><path d="M20 26c-1-10 5-16 12-16s13 6 12 16c-2-6-6-9-12-9s-10 3-12 9z"/>`,
  // Curls.
  svg`<path d="M19 28c-4-3-3-8 0-9 0-5 4-8 7-7 2-4 8-4 11-1 4-1 7 2 7 6 4 2 4 8 1 11-1-4-2-7-5-8-4 1-12 1-16 0-3 1-4 4-5 8z"/>`,
];
/**
 * Drawn before the body and head in portrait, so only what sticks out beside them is seen.
 */
const longHair = svg`<path d="M18 46c-3-10-3-20 1-27 5-9 21-9 26 0 4 7 4 17 1 27z"/>`;

const headgear: Record<string, unknown> = {
  行人: nothing,
  商人: svg`<path d="M17 18c2-9 9-12 17-11 9 1 13 6 13 11-9-3-20-3-30 0z" fill="#5e3a61"/>`,
  猎人: svg`<path d="M16 20c5-4 11-5 16-5s11 1 16 5c-3-10-8-15-16-15s-13 5-16 15z" fill="#395438"/><path d="M43 13c2-5 5-8 9-9-1 5-4 9-8 11z" fill="#c9503c"/>`,
  士兵: svg`<path d="M18 25c-1-12 5-18 14-18s15 6 14 18l-4-1v-5H22v5z" fill="#8fa0ae"/><path d="M31 5h2v15h-2z" fill="#c5d0d8"/>`,
  冒险者: svg`<path d="M20 17c7-3 17-3 24 0v4c-7-3-17-3-24 0z" fill="#c9503c"/>`,
  善良商店: svg`<ellipse cx="32" cy="6" rx="12" ry="3.2" fill="none" stroke="#eebd3f" stroke-width="2.2"/>`,
};

const eyes: Record<Npc['character'], unknown> = {
  谨慎: svg`<path d="M25.5 27.6h4M34.5 27.6h4M25 24.3h5M34 24.3h5M30 34.3h4"/>`,
  普通: svg`<path d="M27.5 27v1M36.5 27v1M29 34.2c2 1 4 1 6 0"/>`,
  大意: svg`<path d="M25.5 28c1-1.8 3-1.8 4 0M34.5 28c1-1.8 3-1.8 4 0M28 33c1.5 3.5 6.5 3.5 8 0"/>`,
};

/** The same number for the same text. */
const hash = (text: string) =>
  [...text].reduce((sum, sign) => (sum * 31 + sign.codePointAt(0)!) % 1_000_003, 7);
/**
 * Wraps a number round the list; needs a whole number of 0 or more and a list that isn't empty.
 */
const pick = <T>(list: readonly T[], number: number) => list[number % list.length];

/** What somebody says, beside his face. */
export const speech = (npc: Npc, words: string, aside: unknown = nothing) => html`<div class="npc-meeting">
  <div class="npc-face">${portrait(npc)}${aside}</div>
  <p class="npc-says">${words}</p>
</div>`;

function portrait({ id, name, type, character }: Npc) {
  // Each feature drops a different number of low bits, so the choices don't move in step. With a
  // self of 100, skin is entry 25 % 4 = 1, hair 6 % 6 = 0, the cut 1 % 4 = 1, and 100 % 3 = 1
  // leaves out the long hair.
  const self = hash(id + name);
  const skin = pick(skins, self >> 2);
  const hair = pick(hairs, self >> 4);
  const cloth = cloths[type] ?? '#3f8fa8';
  return html`<svg class="portrait" viewBox="0 0 64 64" aria-hidden="true">
    <rect width="64" height="64" fill=${cloth} opacity=".28" />
    ${self % 3 ? nothing : svg`<g fill=${hair}>${longHair}</g>`}
    <path d="M6 66c1-15 11-22 26-22s25 7 26 22z" fill=${cloth} />
    <path d="M27 36h10v9c-2 4-8 4-10 0z" fill=${skin} />
    <path d="M27 40c3 2 7 2 10 0v3c-3 2-7 2-10 0z" opacity=".18" />
    <ellipse cx="32" cy="27" rx="11" ry="12.5" fill=${skin} />
    <g fill=${hair}>${pick(cuts, self >> 6)}</g>
    ${headgear[type] ?? nothing}
    <g fill="none" stroke="#2a1d18" stroke-width="1.7" stroke-linecap="round">${eyes[character]}</g>
  </svg>`;
}
