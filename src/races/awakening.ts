/** The character becomes another race, and takes off what is above its level. */
export function talentAwakening(_name: string, _level = 60): void {}
