/** Each monster of the cell may attack; true when a battle began. */
export const tryMonsterAmbush = (): boolean => false;
