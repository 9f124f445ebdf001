/*
 * Builds two sheets in which the player picks how much of a value counts, both from the one
 * factory slider. The position lives in the module variable chosen, which both share: a render
 * function must set it before opening its sheet, the input event changes it, and the confirm
 * button passes it to the save function of that sheet. Opening a sheet by name alone would show
 * the position left by the last one used.
 */
import { html } from 'lit-html';
import { data } from '../../core/record';
import { open, type ViewName } from '../../core/screen';
import { button, field } from '../../page/parts';
import type { View } from '../../page/view';
import { saveEffectiveExp, saveEffectiveLuck } from '../effective';

interface SliderCfg {
  name: ViewName;
  title: string;
  /** The character's full value, of which the slider says how much counts. */
  whole: 'luck' | 'expAddition';
  /**
   * First the label of the full value, then that of the chosen part; the second also names the
   * slider for screen readers.
   */
  labels: [string, string];
  hint: string;
  step: number;
  /** Follows the values. */
  unit: string;
  save(value: number): void;
}

/** Where the slider stands, until it is saved. */
let chosen = 0;

function slider({ name, title, whole, labels, hint, step, unit, save }: SliderCfg): View {
  return {
    name,
    kind: 'window',
    form: 'sheet',
    keepsOpen: true,
    title,
    // The value is bound after max on purpose: a range input limits its value to the max in force,
    // 100 by default. With a luck of 150, setting the value first would cut 150 down to 100.
    draw: () => html`<div class="facts sums">
        ${field(labels[0], `${data[whole]}${unit}`)}${field(labels[1], `${chosen}${unit}`)}
      </div>
      <div class="slider-row">
        <input
          class="slider"
          type="range"
          min="0"
          max=${data[whole]}
          step=${step}
          aria-label=${labels[1]}
          .value=${String(chosen)}
          @input=${(event: Event) => {
            chosen = Number((event.target as HTMLInputElement).value);
          }}
        /><span>${data[whole]}${unit}</span>
      </div>
      <p class="hint-text">${hint}</p>`,
    // Only this button passes the position on. Moving the slider changes chosen alone, so leaving
    // the sheet keeps the stored value.
    foot: () => button('确定', () => save(chosen), { kind: 'main' }),
  };
}

export const effectiveLuck = slider({
  name: 'effective-luck-win',
  title: '设置有效幸运值',
  whole: 'luck',
  labels: ['当前幸运值：', '有效幸运值：'],
  hint: '设置为0表示不启用有效幸运值，将使用玩家实际幸运值',
  step: 1,
  unit: '',
  save: saveEffectiveLuck,
});

/**
 * Steps count from the minimum of 0, so moving this slider gives multiples of 10.
 */
export const effectiveExp = slider({
  name: 'effective-exp-win',
  title: '设置有效经验加成',
  whole: 'expAddition',
  labels: ['当前经验加成：', '有效经验加成：'],
  hint: '设置为0表示不启用有效经验加成，将使用玩家实际经验加成',
  step: 10,
  unit: '%',
  save: saveEffectiveExp,
});

/**
 * The full value may have fallen since the part was saved. With 80 saved and a luck of 50 now, the
 * slider starts at 50 and not beyond its end.
 */
export function renderEffectiveLuckWin(): void {
  chosen = Math.min(data.effectiveLuck, data.luck);
  open(effectiveLuck.name);
}

/**
 * Limited in the same way: a saved 40 with an addition of 100 starts at 40.
 */
export function renderEffectiveExpWin(): void {
  chosen = Math.min(data.effectiveExp, data.expAddition);
  open(effectiveExp.name);
}
