/*
 * Draws the window where a difficulty is picked in two steps: a tap only marks an entry, and the
 * button at the foot passes the marked one to `chooseDifficulty`. The mark is kept in a module
 * variable, so it outlasts a redraw.
 */
import { html } from 'lit-html';
import type { Difficulty } from '../../core/record';
import { confirmChoice, entry, foot } from '../../page/parts';
import type { View } from '../../page/view';
import { chooseDifficulty } from '../begin';

/**
 * The `Record` type demands a text for each `Difficulty`, so a new one without an entry fails to
 * compile. The entries are listed in the order written here.
 */
const difficulties: Record<Difficulty, string> = {
  新人难度:
    '用于了解游戏的玩法，本难度无法进入第三个地图。新人难度下，每小时降低一次饥饿和水分（其他难度每15分钟降低1次），升级时额外赠送2个属性点，使用神话之力将会增加10点属性点，死亡原地复活，经验清空，如果等级高于1级，则等级-1，并自动进行一次洗点。请注意，不同难度的存档完全不互通',
  简单难度:
    '为了照顾新人和不喜欢过于硬核的玩家开发的难度。死亡原地复活，只会永远损失1点属性值，即使洗点和跳周目也无法找回。请注意，不同难度的存档完全不互通',
  正常难度: '该游戏最初设计的难度，死亡直接删档。请注意，不同难度的存档完全不互通',
  硬核难度:
    '该游戏的更加硬核的难度，死亡直接删档，无法获得神话诅咒，所有怪物的经验变为等级*5，精英翻5倍，传说10倍，神话20倍。请注意，不同难度的存档完全不互通',
  扩展难度: '在硬核难度的基础上，无法二转，可以在系统里开启DLC，具体见图鉴-说明-DLC',
};

let marked: Difficulty | null = null;

function mark(name: Difficulty): void {
  marked = name;
}

/** How hard the world is; asked before the first game, and whenever the player wants another difficulty. */
export const difficultyChoice: View = {
  name: 'select-diff',
  kind: 'window',
  noBack: true,
  draw: () => html`<header class="win-head"><h1>选择难度</h1></header>
    <div class="win-body">${Object.entries(difficulties).map(([name, text]) =>
      entry(name, () => mark(name as Difficulty), {
        note: text,
        active: name === marked,
        name: 'choice',
      }),
    )}</div>
    ${foot(confirmChoice('确认', '请先选择难度', Boolean(marked), () => marked && chooseDifficulty(marked)))}`,
};
