import { gameDate } from '../core/calendar';
import { host } from '../core/host';
import { says, winMsg } from '../core/messages';
import { data } from '../core/record';
import { open } from '../core/screen';
import { save } from '../core/store';
import { formatNumber } from '../core/texts';
import { addGold } from '../trade/gold';
import { mercenaryGuildCfg } from './settings';

const logLines = 20;
/** From this world on the guild has no house. */
const firstWorldWithout = 7;

/** Makes sure that the guild's record knows this world. */
export function checkdMercenaryGuild(): void {
  const { locations, tasks } = data.mercenaryGuild;
  locations[data.worldIndex] ??= [-99, -99];
  tasks[data.worldIndex] ??= [];
}

/** The cell of the guild's house in this world, if there is one. */
export const getGuildHouse = () =>
  data.worldIndex < firstWorldWithout ? data.mercenaryGuild.locations[data.worldIndex] : undefined;

export function renderOldMercenaryGuildWin(): void {
  if (data.worldIndex >= firstWorldWithout) {
    winMsg('龙谷和神界没有佣兵工会');
    return;
  }
  checkdMercenaryGuild();
  open('mercenary-guild-win');
}

/** Writes into the guild's book, and answers what it wrote. */
function note(text: string): string {
  const guild = data.mercenaryGuild;
  const line = `${gameDate()}：${text}`;
  guild.logs = [line, ...guild.logs].slice(0, logLines);
  return line;
}

/** Joins the guild, or moves up in it. */
export function toMercenaryGuildMember(level: number): void {
  const fee = mercenaryGuildCfg.needGold(level);
  const monthly = mercenaryGuildCfg.monthNeedGold(level);
  if (data.gold < fee) {
    says('你没有足够的金币');
    return;
  }
  const question = `你是否要注册成为${level}级会员？本操作需要一次性缴纳${fee}金币，并且每个月1号早上8点，会有人找到你，向你收取${monthly}金币的会员费，无法缴纳会员费时会取消你的会员资格`;
  if (!host.confirm(question)) return;
  addGold(-fee);
  data.mercenaryGuild.level = level;
  says(note(`你缴纳了${fee}金币，成为了佣兵工会的${level}级会员`));
  save();
}

export function leaveMercenaryGuild(): void {
  const question = '注销会员资格后，再想加入需要重新缴纳注册费，且会立刻终止所有任务，确定注销吗？';
  if (!host.confirm(question)) return;
  Object.assign(data.mercenaryGuild, { level: 0, tasks: {} });
  checkdMercenaryGuild();
  says(note('你注销了佣兵工会的会员资格'));
  save();
}

/** Takes the fee on the first of the month. A player who can't pay loses his membership, but not his orders. */
export function payMonthlyFee(): void {
  const guild = data.mercenaryGuild;
  const need = mercenaryGuildCfg.monthNeedGold(guild.level);
  if (data.date.getUTCDate() !== 1 || !need) return;
  if (data.gold < need) {
    guild.level = 0;
    const gold = formatNumber(data.gold);
    winMsg(
      note(
        `你的金币为${gold}，需要${need}金币缴纳佣兵工会的会员费，因你的金币不足，佣兵工会取消了你的会员资格`,
      ),
    );
  } else {
    addGold(-need);
    winMsg(note(`佣兵工会本月向你收取了${need}金币的会员费`));
  }
}
