export function initStock(): void {}
/** The market's daily walk. */
export function changeStock(): void {}
