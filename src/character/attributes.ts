import { data, diff } from '../core/record';
import { getWorn, putAllOn, takeAllOff } from '../items/equip';
import { getLevelHpFactor, newbiePoints } from './level';
import { lacksBody, raceRow } from './race';
import { bestStatus } from './vitals';

/** Sets the attributes to what race and level alone give. Spent points are given back, consumed ones stay lost. */
function setBaseAttrs(): void {
  const { race, level } = data;
  const gained = level - 1;
  let hp = race.hp;
  for (let passed = 1; passed < level; passed++) hp += race.hpUp * getLevelHpFactor(passed);
  Object.assign(data, {
    addHpPoint: 0,
    maxHp: hp,
    maxHunger: race.hunger + gained * race.hungerUp,
    maxWater: race.water + gained * race.waterUp,
    maxWeight: race.weight + gained * race.weightUp,
    atk: race.atk + gained * race.atkUp,
    def: race.def + gained * race.defUp,
    attrPoint: gained * (race.attrPoint + (diff === '新人难度' ? newbiePoints : 0)) - data.consumePoint,
  });
}

/** Adds what the patriarchs of the lizardmen have enchanted the character with. */
function addAncestors(): void {
  for (const piece of [data.patriarchEnchantWeapon, data.patriarchEnchantArmor]) {
    if (!piece) continue;
    data.atk += piece.atk;
    data.def += piece.def;
    data.reduceHart += piece.defProp;
    data.maxHp += piece.hp;
  }
}

/** All attributes anew from race, level and equipment; spent points return. */
export function initAttr(): void {
  const worn = getWorn();
  takeAllOff();
  setBaseAttrs();
  if (lacksBody()) {
    // Noted, so that they are worn again once the next body is taken.
    data.preBag = worn.bagEquip?.id ?? data.preBag;
    data.preMount = worn.mount?.id ?? data.preMount;
  } else {
    raceRow().control?.();
    putAllOn(worn);
  }
  raceRow().onInitAttr?.();
  addAncestors();
  bestStatus();
}
