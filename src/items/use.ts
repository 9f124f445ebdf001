/** Uses so many of a bag entry. */
export function useItem(_id: string, _num = 1): void {}
