/** How her story ends when the player dies. */
export function endCompanion(): void {}
