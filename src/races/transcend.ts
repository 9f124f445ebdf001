/** Puts the transcended design of its race on the character. */
export function setSuperRace(_useSuper?: boolean): void {}
