import { refuse } from '../core/messages';

/** Ends a playthrough; false when it is refused and the stone stays. */
export const useSagesStone = (): boolean => refuse('通往下一周目的路还没有打开');
