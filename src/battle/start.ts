type Started = (name: string, ...rest: unknown[]) => void;
export const onBattleStarted: Started[] = [];

export function startBattle(
  _name: string,
  _playerAtkMonster = false,
  _needDistorted = false,
  _mustAtk = false,
  _id: string | null = null,
  _isControl = false,
): void {}
