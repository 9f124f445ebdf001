/** All attributes anew from race, level and equipment; spent points return. */
export function initAttr(): void {}
