interface Range {
  /** The highest count. */
  all: number;
  /** How far the present count is below it. */
  room: number;
}

const toLeast = ({ all }: Range) => -all;
const toMost = ({ room }: Range) => room;

/** Button → how far it moves a count: in ones, in tens, by a part of it all, to its ends. */
const steps: Record<string, (range: Range) => number> = {
  '-1': () => -1,
  '+1': () => 1,
  '-10': () => -10,
  '+10': () => 10,
  '-1/5': ({ all }) => -Math.trunc(all / 5),
  '+1/5': ({ room }) => Math.trunc(room / 5),
  '-1/2': ({ all }) => -Math.trunc(all / 2),
  '+1/2': ({ room }) => Math.trunc(room / 2),
  清空: toLeast,
  全部: toMost,
  最小: toLeast,
  最大: toMost,
};

export const getStep = (step: string, count: number, most: number): number =>
  steps[step]({ all: most, room: most - count });
