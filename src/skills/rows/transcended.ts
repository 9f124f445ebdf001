import { battleAddHp, getBaseAtk } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { checkSuperRaceName } from '../../character/race';
import { host } from '../../core/host';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { conf, data, inBattle } from '../../core/record';
import { close } from '../../core/screen';
import { saveConf } from '../../core/store';
import type { Rows } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import type { ElementCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import { showCustomRace } from '../../races/designer';
import type { CustomEffectSkill, CustomSkillCfg } from '../../races/types';
import { afflict } from '../shared';

const management = { canUse: true, quality: 4, gold: 0 };
const maxNameLength = 4;

const getBase = () => getFirstName(data.race.name);
const isTranscended = (): boolean => checkSuperRaceName() || refuse('你还没有超脱');

/** Whether the character's design still has that skill; refuses if not. */
const knows = (skill: CustomSkillCfg | null): boolean =>
  Boolean(skill && data.superRaceCfg?.skills.some(({ name }) => name === skill.name)) ||
  refuse('你无法使用该技能');

const giveUp = '是否确认取消超脱？请谨慎阅读该技能石的效果，该操作无法撤销！';

/** The two effects that work outside a battle as well. */
function heal({ atkAddHp, levelAddHp }: CustomEffectSkill): string[] {
  const done: string[] = [];
  if (atkAddHp) {
    const healed = battleAddHp(data, Math.trunc(data.atk * atkAddHp));
    done.push(`恢复生命${healed}(玩家攻击力*${atkAddHp})点`);
  }
  if (levelAddHp) {
    const healed = battleAddHp(data, Math.trunc(data.level * levelAddHp));
    done.push(`恢复生命${healed}(等级*${levelAddHp})点`);
  }
  return done;
}

function strengthen(skill: CustomEffectSkill): string[] {
  const done: string[] = [];
  const raise = (attr: 'atk' | 'def', num: number, text: (num: number) => string) => {
    data[attr] += num;
    done.push(text(num));
  };
  const { atkUpRate, defUpRate, levelUpAtk, levelUpDef } = skill;
  if (atkUpRate) {
    raise('atk', Math.trunc(data.atk * atkUpRate), (num) => `攻击提高${atkUpRate * 100}%(${num}点)`);
  }
  if (defUpRate) {
    raise('def', Math.trunc(data.def * defUpRate), (num) => `防御提高${defUpRate * 100}%(${num}点)`);
  }
  if (levelUpAtk) {
    raise('atk', Math.trunc(data.level * levelUpAtk), (num) => `攻击提高${num}(等级*${levelUpAtk})点`);
  }
  if (levelUpDef) {
    raise('def', Math.trunc(data.level * levelUpDef), (num) => `防御提高${num}(等级*${levelUpDef})点`);
  }
  return done;
}

function quicken({ addReduceHarm, addAtkSpd }: CustomEffectSkill): string[] {
  const done: string[] = [];
  if (addReduceHarm) {
    data.reduceHart += addReduceHarm / 100;
    done.push(`减伤提高${addReduceHarm}%`);
  }
  if (addAtkSpd) {
    data.atkSpd += addAtkSpd;
    done.push(`攻击速度提高${addAtkSpd}点`);
  }
  return done;
}

function weaken(skill: CustomEffectSkill): string[] {
  const done: string[] = [];
  const { stopPer, stopNum, shutUpPer, shutUpNum, monsterDefDown, levelMonsterDefDown } = skill;
  const stop = (per: number, turns: number, status: string) => {
    if (!per || !turns || !chance(per)) return;
    afflict(status, { num: turns });
    done.push(`使${enemyName()}${status}了${turns}回合`);
  };
  stop(stopPer, stopNum, '眩晕');
  stop(shutUpPer, shutUpNum, '封印');
  if (monsterDefDown) {
    const lost = Math.trunc((enemy().def * monsterDefDown) / 100);
    enemy().def -= lost;
    done.push(`怪物防御下降${monsterDefDown}%(${lost}点)`);
  }
  if (levelMonsterDefDown) {
    const lost = Math.trunc(levelMonsterDefDown * data.level);
    enemy().def -= lost;
    done.push(`怪物防御下降${lost}(等级*${levelMonsterDefDown})点`);
  }
  return done;
}

const told = (name: string, done: string[]) => `你使用了${name}，${done.join('，之后')}`;

function castOutside(skill: CustomEffectSkill): boolean {
  const done = heal(skill);
  if (!done.length) {
    return refuse(`你无法在非战斗中使用【${skill.name}】技能，除非该技能拥有恢复效果`);
  }
  winMsg(told(skill.name, done));
  return true;
}

function castInBattle(skill: CustomEffectSkill): boolean {
  const { customUsed } = enemy();
  if (skill.onlyOne) {
    if (customUsed[skill.name]) return refuse(`你本次战斗无法再使用【${skill.name}】技能了`);
    customUsed[skill.name] = 1;
  }
  const done = [strengthen, heal, quicken, weaken].flatMap((effect) => effect(skill));
  addBattleLog(told(skill.name, done));
  return true;
}

export const transcended: Rows<ElementCfg> = {
  种族修改: {
    ...management,
    text: '设计超脱种族的属性和技能。每个种族只能发布一次，发布后无法修改，只能通过取消超脱并重新超脱来重置。',
    func() {
      if (!isTranscended()) return false;
      if (conf.superRaceCfg[getBase()]) {
        return refuse('你已经发布过当前种族的超脱自定义配置了，如果要修改，只能通过取消超脱+重新超脱来重置');
      }
      close('item-use-win');
      showCustomRace();
      return true;
    },
  },
  取消超脱: {
    ...management,
    text: '取消当前种族的超脱，并删除已发布的超脱设计，使用该设计的所有角色都会变为普通角色。该操作无法撤销！',
    func() {
      if (!isTranscended()) return false;
      if (!host.confirm(giveUp) || !host.confirm(`因为很重要，所以弹出二次确认。${giveUp}`)) return false;
      const base = getBase();
      delete conf.superRaceCfg[base];
      conf.superRaces = conf.superRaces.filter((name) => name !== base);
      saveConf();
      return true;
    },
  },
  超脱命名: {
    ...management,
    text: '修改显示在种族名前的超脱名称，最多4个字。需要先发布超脱设计。',
    func() {
      if (!isTranscended()) return false;
      const design = conf.superRaceCfg[getBase()];
      if (!design) return refuse('需要先发布自定义超脱种族设计才能使用');
      const name = host.prompt('请输入名称，不能超过4个字', design.superName || '超');
      if (!name || name.length > maxNameLength) {
        host.alert(name ? '超脱名称不能超过4个字' : '你取消了设定或者没有输入名称');
        return false;
      }
      design.superName = name;
      saveConf();
      host.alert(`你的超脱名称变为了【${name}】`);
      return true;
    },
  },
  超脱攻击技能: {
    gold: 0,
    text: '超脱种族自己设计的攻击技能。',
    myAtk({ cfg }) {
      if (cfg?.type !== '攻击类') return 0;
      return getBaseAtk({ ...cfg, pierces: cfg.dd });
    },
    preFunc: ({ cfg }) => knows(cfg),
    getAtkNum: ({ cfg }) => (cfg?.type === '攻击类' && cfg.atkNum) || 1,
  },
  超脱效果技能: {
    battleUse: true,
    canUse: true,
    gold: 0,
    text: '超脱种族自己设计的效果技能。',
    func({ cfg }) {
      if (cfg?.type !== '效果类') {
        addBattleLog('无任何效果');
        return true;
      }
      if (!knows(cfg)) return false;
      return inBattle() ? castInBattle(cfg) : castOutside(cfg);
    },
  },
};
