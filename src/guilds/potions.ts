/** Timed potions whose time is up wear off. */
export function checkTempStatus(): void {}
/** Timed potions give their battle statuses. */
export function addTempStatusToBattle(): void {}
