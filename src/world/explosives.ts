/** What lies buried here may go off. */
export function checkBuriedExplosives(_minutes: number): void {}
