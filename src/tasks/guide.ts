/** Marks a guide task done, once a game. */
export function taskOver(_id: string): void {}
