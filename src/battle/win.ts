export const onBattleWon: ((name: string) => void)[] = [];
/** What a win brings. */
export function battleWin(_fromItem = false, _passTime = 20, _canDistort = true): void {}
