/** Lightning, decay and darkness of the rule sets, in their places of the clock. */
export function strikeLightning(_minutes: number): void {}
export function stampWear(): void {}
export function wearByTime(): void {}
export function burnTorches(): void {}
