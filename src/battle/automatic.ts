/**
 * Accepts an id, does nothing with it and returns nothing.
 */
export function callAutoBattle(_id: string): void {}
