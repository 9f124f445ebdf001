/*
 * Draws four workrooms that act on one chosen piece: renaming, dissolving, washing and tempering.
 * In each, `bench` lists the pieces and keeps the choice under the window's name, and the foot
 * reads it back with `getChosenPiece`. The button in the foot then calls the matching function
 * from `../rooms` with the piece's id. The names given to `bench`, `chosenId` and `choosePiece`
 * must therefore agree within a room.
 */
import { html, nothing } from 'lit-html';
import { says } from '../../core/messages';
import type { ViewName } from '../../core/screen';
import { getNumByAll } from '../../items/bag';
import { choosePiece, getChosenPiece, getGear } from '../../items/bench';
import { getShowName } from '../../items/piece';
import { bench, showAffix } from '../../items/views/bench';
import { button, cost, enough, field } from '../../page/parts';
import type { View } from '../../page/view';
import {
  cheatGem,
  dissolveEquip,
  dissolvent,
  getRenamable,
  getTemperCost,
  getWashable,
  hammer,
  renameEquip,
  spring,
  temperEquip,
  washEquip,
} from '../rooms';

const held = (name: string) => getNumByAll(name);
/**
 * An empty id means that nothing is chosen; the feet test for it to disable their buttons.
 */
const chosenId = (window: ViewName) => getChosenPiece(window)?.id ?? '';

/** The name that is being written. */
let newName = '';

/**
 * If `renameEquip` refuses, the choice and the text stay, so the player needn't type again. On
 * success both are cleared for the next piece.
 */
function rename(): void {
  if (!renameEquip(chosenId('cheat'), newName)) return;
  choosePiece('cheat', '');
  newName = '';
}

/** Gives a piece another name. */
export const renaming: View = {
  name: 'cheat',
  kind: 'window',
  title: '欺诈工作台',
  draw: () =>
    bench('cheat', {
      facility: '欺诈工作台',
      pieces: getRenamable(),
      about:
        '消耗1个欺诈宝石，给装备、坐骑或背包取一个不超过5个字的名字。名字留空会恢复原名，符文之语的名字会保留在后面。',
      // Choosing a piece puts its present name in the field, replacing whatever was typed for the
      // one before.
      chose: (piece) => {
        newName = getShowName(piece);
      },
    }),
  // The field shows `newName` just while a piece is chosen, and is bound as a property so that a
  // new choice replaces typed text. An empty name does not disable the button, since it restores
  // the original name.
  foot: () => html`<div class="tools">
    <input
      class="text-input"
      type="text"
      enterkeyhint="done"
      autocomplete="off"
      aria-label="新的名字"
      placeholder="新的名字"
      .value=${chosenId('cheat') && newName}
      ?disabled=${!chosenId('cheat')}
      @input=${(event: Event) => {
        newName = (event.target as HTMLInputElement).value;
      }}
    />
    ${button(`改名(${held(cheatGem)})`, rename, { kind: 'main', disabled: !chosenId('cheat') || !held(cheatGem) })}
  </div>`,
};

/** Gives back what is in the sockets of a piece, and destroys it. */
export const dissolutionRoom: View = {
  name: 'dissolution-room',
  kind: 'window',
  title: '溶解室',
  draw: () =>
    bench('dissolution-room', {
      facility: '溶解室',
      pieces: getGear(),
      about: '每次溶解需要使用1个溶解药水。\n溶解后装备销毁，并回收装备上的镶嵌物。',
    }),
  // Lack of potions just makes the button plain; a missing choice disables it. A tap without
  // potions therefore still reaches `dissolveEquip`.
  foot() {
    const id = chosenId('dissolution-room');
    const potions = held(dissolvent);
    return button(`溶解药水(${potions})`, () => dissolveEquip(id), {
      kind: potions ? 'main' : 'plain',
      disabled: !id,
    });
  },
};

/** Lets a piece be worn at the lowest level of the playthrough. */
export const washingRoom: View = {
  name: 'washing-room',
  kind: 'window',
  title: '洗涤室',
  draw: () =>
    bench('washing-room', {
      facility: '洗涤室',
      pieces: getWashable(),
      about:
        '每次洗涤需要使用1个洗涤灵泉，只能洗涤等级不高于你的装备。\n洗涤后，装备变为本周目的最低等级：1周目为1级，之后每个周目高90级。装备属性不变，但不能再打孔，每件装备只能洗涤一次。',
      none: '没有可以洗涤的装备',
    }),
  foot() {
    const id = chosenId('washing-room');
    const wash = () => {
      washEquip(id);
      // The piece is read again after `washEquip`: the choice is dropped if it now carries
      // `washing`, and kept if the washing did not happen.
      if (getChosenPiece('washing-room')?.washing) choosePiece('washing-room', '');
    };
    const springs = held(spring);
    return button(`洗涤灵泉(${springs})`, wash, { kind: springs ? 'main' : 'plain', disabled: !id });
  },
};

const soulWarning =
  '从2周目开始，锤炼会清除装备原有的附灵，并重新随机一个。新的附灵可能更弱，使装备属性降低，甚至低于0，请谨慎锤炼。以前周目的装备得不到新的附灵。';

/** Hammers a better quality and a second prefix into a piece. */
export const temperingTable: View = {
  name: 'temper',
  kind: 'window',
  title: '锤炼台',
  draw: () =>
    bench('temper', {
      facility: '锤炼台',
      pieces: getGear(),
      about:
        '任何品质的装备都可以锤炼。锤炼出各品质的概率是锻造的10倍，并随锻造熟练度提高：至少为优秀，熟练度最高时50%为神话，其余为传说。\n锤炼得到的属性直接加在装备上，不影响镶嵌物、附魔和已有的符文之语，但锤炼后的装备不能再组成或转移符文之语。同一件装备每多锤炼一次，消耗的神圣重锤翻倍。',
      gives: 'tempering',
    }),
  foot() {
    const piece = getChosenPiece('temper');
    // Without a piece the need is 0, so `hammers >= need` holds even with no hammers; `disabled`
    // is what stops the button then.
    const need = piece ? getTemperCost(piece) : 0;
    const hammers = held(hammer);
    const temper = () => {
      temperEquip(piece?.id ?? '');
      showAffix('temper', 'tempering');
    };
    // The warning and the cost stand above the button, the cost just with a piece chosen: 3
    // hammers against a need of 4 reads "3/4" and makes the button plain, not disabled.
    return html`${cost(
      button('⚠ 请点击查看', () => says(soulWarning), { kind: 'text', name: 'warning' }),
      piece ? field('需要神圣重锤', enough(`${hammers}/${need}`, hammers >= need)) : nothing,
    )}${button(`确认锤炼(${hammers})`, temper, { kind: hammers >= need ? 'main' : 'plain', disabled: !piece })}`;
  },
};
