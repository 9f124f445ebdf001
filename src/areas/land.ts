export const hasWall = (_world: number, _x: number, _y: number): boolean => false;
/** The player's own name for a cell; empty without one. */
export const getAreaName = (_world: number, _x: number, _y: number): string => '';
