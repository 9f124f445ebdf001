/** Whether the character's race may use a stone. */
export const checkRace = (_skill: string, _tell = false): boolean => true;
