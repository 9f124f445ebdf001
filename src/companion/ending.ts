/** The creator god has killed the player: he takes her back, or she comes free. */
export function endByCreator(): void {}

/** She gives her soul for the player's life; false when her doll isn't there. */
export const giveSoul = (): boolean => false;
