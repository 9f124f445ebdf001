export function npcMove(): void {}
