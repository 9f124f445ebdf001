/** Calls the boss of this world; true when the battle began. */
export const qyjz = (_noConfirm = false): boolean => false;
