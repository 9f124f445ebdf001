/** Opens the goblins' own exchange, which has everything and pays half. Answers whether it opened. */
export const openGoblinExchange = (): boolean => false;
