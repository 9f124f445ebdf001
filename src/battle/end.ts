/** Called after a victory with the enemy's name. */
export function battleEnd(): void {}
