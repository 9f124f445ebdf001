/** The rule set that ends the world: a cell for each day that passed. */
export function setWorldEndMap(): void {}
export function nuclearExplosion(): void {}
