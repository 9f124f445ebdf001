/** A day's work of the mercenaries, and the guild's fee. */
export function mercenaryGuildWorkUpdate(): void {}
