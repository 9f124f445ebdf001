import { mayFight, startBattle } from '../battle/start';
import { lacksBody } from '../character/race';
import { reduceObjSan } from '../character/vitals';
import { getRandom, randomNum } from '../core/chance';
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data, inBattle } from '../core/record';
import { close, open } from '../core/screen';
import { save } from '../core/store';
import { cthulhuGodCfg, rituals } from '../core/tables';
import { addItem } from '../items/bag';
import { canPay, pay } from '../items/pay';
import { taskOver } from '../tasks/guide';
import { lookAgain } from '../world/cell';
import { makeWorldReal, ndx, ritualCommConfig, verification } from './checks';
import type { CthulhuGodState, Ritual } from './types';

/** Favour and belief that the two deities have for a player who believes in an Old God. */
const heresy = -999_999_999;
/** Interest of an Old God in a player who attacked it. */
const enmity = -100;
/** Items of which a grace brings more than one piece. */
const graceNum: Record<string, number> = { 时空粉尘: 50, 时空碎片: 10 };

/** The ritual chosen at the table, and the god that its window shows. */
export const chosen = { ritual: '', god: '' };

const stranger = (): CthulhuGodState => ({ interest: 0, belief: false, summon: null });

/** A god's interest, belief and place; the blank state if the player has never dealt with it. */
export const getGodState = (god: string): Readonly<CthulhuGodState> =>
  data.cthulhuData.gods[god] ?? stranger();

function meetGod(god: string): CthulhuGodState {
  data.cthulhuData.gods[god] ??= stranger();
  return data.cthulhuData.gods[god];
}

/** The most interest that a god can take in the player. */
export const getMaxInterest = ({ belief }: Pick<CthulhuGodState, 'belief'>): number =>
  belief ? ritualCommConfig.beliefMaxInterest : ritualCommConfig.noBeliefMaxInterest;

/** What the player has learned, as the table of rituals orders it. */
export const getLearnedRituals = (): string[] =>
  [...rituals.keys()].filter((name) => data.cthulhuData.ritual.includes(name));

export function renderRitual(): void {
  chosen.ritual = '';
  open('ritual');
}

/** Selects a ritual. From now on the save holds a state for its god. */
export function selectRitual(name: string): void {
  chosen.ritual = name;
  const ritual = rituals.get(name);
  if (ritual) meetGod(ritual.god);
}

/** Why a ritual is refused, before it takes anything; empty if it may be held. */
function whyRefused({ god, type }: Ritual): string {
  const state = getGodState(god);
  if (type === '献祭') return state.interest < getMaxInterest(state) ? '' : `${god}对你的兴趣已经达到上限`;
  return state.summon ? `${god}已经降临了` : '';
}

export function startRitual(name: string): void {
  const ritual = rituals.get(name);
  if (!ritual || !canPay(ritual.need)) return;
  const { god, type, need } = ritual;
  const obstacle = whyRefused(ritual);
  if (obstacle) {
    winMsg(obstacle);
    return;
  }
  const state = meetGod(god);
  pay(need);
  if (type === '献祭') sacrifice(name, ritual, state);
  else summon(name, ritual, state);
  save();
}

function sacrifice(name: string, { god }: Ritual, state: CthulhuGodState): void {
  const most = getMaxInterest(state);
  const draw = randomNum(1, most);
  const told = `你举行了${name}，本次仪式对${god}产生了${draw}点吸引值，`;
  if (draw <= state.interest) {
    winMsg(`${told}可惜并没有让它对你更感兴趣`);
    return;
  }
  const gain = ritualCommConfig.addInterest();
  state.interest = Math.min(state.interest + gain, most);
  winMsg(`${told}它对你的兴趣增加了${gain}点`);
}

function summon(name: string, { god }: Ritual, state: CthulhuGodState): void {
  if (!verification({ attr: state.interest })) {
    winMsg(`你举行了${name}，但是没有得到回应`);
    return;
  }
  const shock = ndx(1, 100);
  winMsg(
    `你举行了${name}，${god}对你有一些兴趣，它响应你的召唤，来到了你的面前，你看到了超越这个世界的存在，你的精神受到了极大的冲击，理智降低${shock}`,
  );
  host.alert(`警告！你的召唤成功让${god}降临到你的面前！你正在接触不该接触的真相！`);
  // Before the loss of sanity: a player who dies of it may revive elsewhere, and the god stays here.
  state.summon = { worldIndex: data.worldIndex, location: [...data.location] };
  reduceObjSan(shock);
  lookAgain();
}

export function clickCthulhuGod(name: string): void {
  chosen.god = name;
  open('cthulhu-god-win');
}

/** Makes the player a believer of an Old God. Two deities and all other Old Gods turn against him. */
export function cthulhuGodBelief(name: string): void {
  const god = meetGod(name);
  if (god.belief) {
    winMsg(`你已经信仰${name}了`);
    return;
  }
  const question = `你是否确定信仰${name}？这会导致你在狩猎之神和水之女神那里的信仰和神眷都变为${heresy}。如果你信仰了其他克系神，则你将失去其信徒身份，且其他克系神对你的兴趣值都会被清空`;
  if (!host.confirm(question)) return;
  if (god.interest < ritualCommConfig.noBeliefMaxInterest) {
    winMsg(`你大声赞美${name}，愿意为它献上信仰，但它不愿意回应你（PS：兴趣值不足）`);
    return;
  }
  taskOver('604');
  winMsg(
    `你大声赞美${name}，愿意为它献上信仰，它对你有一点兴趣，并收下你这个信徒。你越发认识到世界的真相了，世界真实度+1%`,
  );
  god.belief = true;
  makeWorldReal();
  for (const deity of ['狩猎之神', '水之女神']) offend(deity);
  for (const other of Object.keys(data.cthulhuData.gods)) if (other !== name) forsake(other);
  save();
  lookAgain();
}

function offend(deity: string): void {
  const { godFavor, belief } = data.deitys[deity] ?? { godFavor: 0, belief: 0 };
  if (belief > heresy || godFavor > heresy) {
    winMsg(`因为你信仰了不该信仰的对象，你在${deity}那里的信仰和神眷都变为了${heresy}`);
  }
  data.deitys[deity] = { godFavor: heresy, belief: heresy };
}

function forsake(name: string): void {
  const god = meetGod(name);
  if (god.belief) winMsg(`因为你的改信，${name}对你失去了兴趣。你不再是它的信徒，且失去了它的所有兴趣值`);
  god.belief = false;
  god.interest = 0;
}

/** Gives a believer a random item of his god, for interest. */
export function cthulhuGodGrace(name: string): void {
  const god = meetGod(name);
  if (!god.belief) {
    winMsg(`你不是${name}的信徒`);
    return;
  }
  const cost = ritualCommConfig.askNeedBelief;
  const item = god.interest >= cost ? getRandom(cthulhuGodCfg.get(name)?.grace ?? []) : undefined;
  if (item) {
    const num = graceNum[item] ?? 1;
    addItem(item, num);
    god.interest -= cost;
    winMsg(`${name}同意了你的请求，你获得了${item}*${num}，${name}对你的兴趣降低了${cost}点`);
  } else {
    winMsg(`你向${name}请求恩赐，但是${name}对你没兴趣，并没有回应你（意思是兴趣值不够）`);
  }
  save();
}

/** Attacks a summoned god. However the fight ends, the god is gone from the world. */
export function atkCthulhuGod(name: string): void {
  if (lacksBody()) return void refuse('操纵怪物后才能攻击它');
  const question = `是否确定要攻击${name}？请仔细阅读【图鉴-说明-克系神战】，明确了解攻击他会带来什么后果`;
  if (inBattle() || !mayFight(name, { isControl: true }) || !host.confirm(question)) return;
  Object.assign(meetGod(name), { interest: enmity, belief: false, summon: null });
  close('cthulhu-god-win');
  startBattle(name, { isPlayerFirst: true, mustAtk: true, isControl: true });
  save();
  lookAgain();
}
