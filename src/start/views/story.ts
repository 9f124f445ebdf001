/*
 * Shows short passages of text, each in a window with a single button that closes it. One builder
 * makes both windows and differs only in the view's name and the source of its lines. The closing
 * passage is chosen by the name of the world in `data`; a world without an entry yields an empty
 * list, so its window holds just the button.
 */
import { html } from 'lit-html';
import { data } from '../../core/record';
import { close, type ViewName } from '../../core/screen';
import { button } from '../../page/parts';
import type { View } from '../../page/view';

const intro = [
  '你是一位刚毕业的踏荒人。',
  '你来到了一个未知的世界。',
  '你不知道前方有什么，但你需要先活下去。',
];

/** What the player reads when a world's gatekeeper has fallen. */
const stories: Record<string, string[]> = {
  孤岛: [
    '你打败了守在岛尽头的哥布林英雄。',
    '海雾散开，你第一次看见了岛外的路。',
    '你已经学会了活下去，现在，你想知道这是什么地方。',
  ],
  地底: [
    '地穴领主不再动弹，黑暗也安静了下来。',
    '你循着风声往上走，眼前重新有了光。',
    '你没有找到答案，但你记住了每一条走过的路。',
  ],
  海脊: ['独角海象沉入了水底。', '潮水退去，露出一条通向陆地的石脊。', '你拧干衣服，继续往前走。'],
  半岛: [
    '兽人酋长倒下时，部落的鼓声停了。',
    '你翻过最后一道山梁，前方望不到边。',
    '你忽然明白，这个世界比你想的大得多。',
  ],
  山地: [
    '重瞳魔猿的吼声在山谷里回荡了很久。',
    '你站在山脊上，身后是来时的路，脚下是云。',
    '下山的路只有一条，你没有犹豫。',
  ],
  大陆: [
    '死亡骑士的盔甲里空无一物。',
    '越往前走，草木越少，连水也找不到了。',
    '前面是活人不愿去的地方，而你还活着。',
  ],
  湿地: [
    '龙人活尸沉进了泥潭。',
    '你装满水囊，走出沼泽，脚下终于是坚实的土地。',
    '你回头看了一眼，没有谁追上来。',
  ],
  死地: [
    '大剑士把剑插进焦土，向你低下了头。',
    '他守在这里很久了，等的也许就是一个能打败他的人。',
    '你没有停留，远处传来了号角声。',
  ],
  灵谷: ['驱灵人散去之后，谷中的灵光一盏盏亮起。', '它们为你让开了一条路。', '路的另一头，传来了号角声。'],
  战场: [
    '神眷圣骑士的圣光熄灭了。',
    '没有人告诉你这场战争为了什么，也没有人记得它从何时开始。',
    '你穿过战场，看见了帝国的城墙。',
  ],
  帝国: [
    '沙暴地龙倒下，风沙渐渐平息。',
    '城里的人说，风沙的尽头住着龙，去过的人都没有回来。',
    '你带足了水和干粮，动身了。',
  ],
  龙谷: [
    '五首龙神的最后一个头颅垂了下去。',
    '云层散开，露出一道通往天上的阶梯。',
    '你想起刚来到这个世界时，你只是想活下去。',
  ],
  神界: [
    '生命之神消散在光里。',
    '你走遍了这个世界，也打败了它的神。',
    '前方依然没有答案，但你已经知道该怎么走下去。',
  ],
};

/**
 * `lines` is a function because the views are built once, when the module loads. Called inside
 * `draw`, it reads the world of that moment; a plain array would fix the text before any game is
 * loaded.
 */
const page = (name: ViewName, lines: () => string[]): View => ({
  name,
  kind: 'window',
  // The text's id is derived from the view's name, so `plot` and `plot-create` never share one.
  draw: () => html`<div class="story" role="group" aria-labelledby="${name}-text" tabindex="-1" data-focus>
    <div id="${name}-text">${lines().map((line) => html`<p>${line}</p>`)}</div>
    ${button('下一步', () => close(name), { kind: 'main' })}
  </div>`,
});

/** Shown when a new game begins. */
export const introduction = page('plot-create', () => intro);
/** Shown when the gatekeeper of the current world has fallen. */
export const plot = page('plot', () => stories[data.world.name] ?? []);
