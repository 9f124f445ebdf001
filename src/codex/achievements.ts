/** Notes what was achieved, and marks the buttons. */
export function checkAchievement(): void {}
