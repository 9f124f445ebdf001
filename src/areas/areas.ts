export function updateAreaTask(): void {}
