export function inspirationStruck(): void {}
