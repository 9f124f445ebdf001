/** Hunger and water that a span costs. */
export const getNeedWaterAndHungerByMin = (_minutes: number, _inBed = false) => ({ hunger: 0, water: 0 });
