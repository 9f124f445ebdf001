export function renderEdu(): void {}
