export function updateAreaTask(): void {}
export function renderAreaWin(): void {}
