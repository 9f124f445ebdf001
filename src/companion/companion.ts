/** Whether the companion's amulet of that name is worn for the player. */
export const hasAmulet = (_name: string): boolean => false;
/** Her hours, meals and words as time passes. */
export function passCompanionTime(): void {}
