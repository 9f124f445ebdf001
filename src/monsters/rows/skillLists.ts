/** Base skill → the names under which it exists once more. */
export const skillClones: Record<string, string[]> = {};

/** Monster → its skills, in the order in which equal priorities are tried. */
export const skillLists: Record<string, string[]> = {};
