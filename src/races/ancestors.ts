import { data } from '../core/record';

/** The lizardmen's ancestors leave the body, with what they gave it. */
export function loseEnchantments(): void {
  for (const piece of [data.patriarchEnchantWeapon, data.patriarchEnchantArmor]) {
    if (!piece) continue;
    data.atk -= piece.atk;
    data.def -= piece.def;
    data.reduceHart -= piece.defProp;
    data.maxHp -= piece.hp;
    data.suck -= piece.suck;
  }
  data.patriarchEnchantWeapon = null;
  data.patriarchEnchantArmor = null;
}
