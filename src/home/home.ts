/** Settles on the player's cell. */
export function settleHome(): void {}
export function openHome(): void {}
