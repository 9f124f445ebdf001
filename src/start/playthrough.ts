/** Ends a playthrough; false when it is refused and the stone stays. */
export const useSagesStone = (): boolean => false;
