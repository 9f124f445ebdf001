/** Decides whether the character lives on. */
export const die = (): boolean => true;
/** The end for good. */
export function reallyDie(): void {}
