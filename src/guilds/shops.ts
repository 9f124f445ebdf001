export function renderMercenaryGuildWin(): void {}
