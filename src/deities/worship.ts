/** To that deity's temple on this world; false when there is none, or when it doesn't call. */
export const deityBack = (_deity: string): boolean => false;
export function openTemple(): void {}
