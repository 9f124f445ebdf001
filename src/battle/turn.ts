/** The enemy's turn and the end of the turn. Hooks may call it. */
export function monsterAtk(_stopLianji = false): void {}
