/** Gathers from one element of the cell. */
export function gatherElement(_id: string): void {}
export function mopUpElements(_name: string): void {}
