/*
 * Settings from which people.ts draws residents and tasks.ts draws what they ask for. The keys of
 * `types`, `characters` and `sole` are values that residents carry and records store, so renaming
 * one cuts existing residents off from their row. A type without a row falls back to 行人, which
 * must therefore stay. Gold ranges hold for the first world and grow with the square of the
 * world's number: a 商人 in the second carries 800 to 8000. Experience and camp points of a task are
 * multiplied by 1 + trunc(round / `loopTaskPower`), so round 49 gives factor 1, round 50 factor 2
 * and the last, 300, factor 7.
 */
import type { Camp, NpcCfg, NpcTypeCfg } from '../types';

/** A kind of resident, with defaults for what its row leaves out. */
const createNpcCfg = (props: Partial<NpcTypeCfg>): NpcTypeCfg => ({
  gold: [100, 1000],
  profession: ['剑士', '骑士', '盗贼', '奥术师', '野蛮人', '猎魔人', '游侠'],
  textList: [],
  ...props,
});

/** Everybody who is no player may ask for something. */
const askers = ['行人', '商人', '猎人', '士兵', '冒险者'];
/**
 * `getKinds` offers a task only if its row lists both the resident's camp and his type, so 善良 and
 * 中立 askers draw from 收集 and 狩猎, while 邪恶 ones have 刺杀 alone. As 刺杀 is left out of loops, a 邪恶
 * resident whose roll makes the task a loop has no kind to draw from and gets no task.
 * `createNewNpc` sets the camp to 善良 for a resident who comes with a loop, which avoids that case.
 */
const decent: Camp[] = ['善良', '中立'];

/** Who lives in a world. */
export const kinds: Omit<NpcCfg, 'npcNames' | 'playerNames'> = {
  minNum: 20,
  maxNum: 50,
  leaveEnterRate: 10,
  taskRate: 30,
  loopTaskRate: 5,
  loopTaskPower: 50,
  loopTaskMax: 300,
  loopTaskOverItems: ['坐骑：独角兽', '神恩赐福', '武器固化卷轴', '护甲固化卷轴', '虚空行走', '神秘印记'],
  loopTaskOnceItems: ['神恩烹饪锅', '水晶球', '重生十字章'],
  initItems: [
    '护身符：渔夫',
    '护身符：打捞者',
    '护身符：透明人',
    '护身符：鹰眼',
    '护身符：沉眠',
    '护身符：铁匠',
    '护身符：逃离',
    '护身符：警惕',
  ],
  camps: ['善良', '中立', '邪恶'],

  characters: {
    谨慎: { hasCampDetection: [2, 5], useCampDetection: 100 },
    普通: { hasCampDetection: [0, 2], useCampDetection: 30 },
    大意: { hasCampDetection: [-2, 1], useCampDetection: 10 },
  },

  npcTaskCfg: {
    收集: {
      type: askers,
      camp: decent,
      texts: [
        '能帮我找些{name}来吗？我实在抽不开身。',
        '我缺一点{name}，你要是顺路，劳烦带给我。',
        '到处都买不到{name}。你若有，请让给我，不会让你白跑。',
        '家里等着用{name}，可以拜托你吗？',
      ],
    },
    狩猎: {
      type: askers,
      camp: decent,
      texts: [
        '{name}越来越多了，再这样下去，谁还敢出门？',
        '昨晚{name}又在附近叫了一夜。帮帮我们吧。',
        '以前难得见到{name}，现在走几步就是一只。',
        '再不管管{name}，这条路就没法走了。',
      ],
    },
    刺杀: {
      type: askers,
      camp: ['邪恶'],
      texts: [
        '不要跟我说话，如果你不想成为目标的话。目标是{name}，去吧。',
        '{name}。别问为什么。',
        '有人出钱，要{name}消失。你做，还是我找别人？',
        '活干净点。{name}，就这一个名字。',
      ],
    },
  },

  types: {
    '玩家：': createNpcCfg({ textList: ['这是一个彩蛋，哈哈哈哈'] }),
    行人: createNpcCfg({
      textList: [
        '你有什么事吗？',
        '听说有异世界的人混进来了……不会是你吧？',
        '野外的道路真难走。',
        '欧伦斯又戒严了，我只好绕远路。',
        '你也迷路了？太好了，我们一起迷吧。',
        '我把钱袋忘在井边了。没事，明天再去拿。',
      ],
    }),
    商人: createNpcCfg({
      gold: [200, 2000],
      profession: ['剑士', '盗贼', '游侠'],
      textList: [
        '先看货，再谈价，手别伸太快。',
        '佣兵收了钱，走到半路就不见了。现在我谁也不信。',
        '戒严以后，城里的生意越来越难做了。',
        '买也行，卖也行，价钱好说。',
        '账本？早弄丢了，反正记得也不准。',
      ],
    }),
    猎人: createNpcCfg({
      profession: ['剑士', '盗贼', '猎魔人', '游侠'],
      textList: [
        '小声点，它就在附近。',
        '脚印是新的，别往那边走。',
        '你看到我的猎犬了吗？',
        '这一带的猎物，越来越不像猎物了。',
        '狗不叫的晚上，才最该睡不着。',
        '跟着我的狗走，准没错。……咦，狗呢？',
        '陷阱在哪儿来着？踩到了喊我一声。',
      ],
    }),
    士兵: createNpcCfg({
      profession: ['剑士', '盗贼', '猎魔人', '游侠'],
      textList: [
        '站住。从哪里来，到哪里去？',
        '手放在我看得见的地方。',
        '欧伦斯还在戒严，没事别靠近城门。',
        '看到可疑的陌生人，就去哨所报告。',
        '可疑的陌生人？没见过。你是新来的？',
        '上面让我找入侵者。长什么样？没人告诉我。',
      ],
    }),
    冒险者: createNpcCfg({
      profession: ['剑士', '盗贼', '奥术师', '野蛮人', '猎魔人', '游侠'],
      textList: [
        '我们团在招人。不过，先说说你是谁。',
        '入侵者的悬赏又涨了。现在我睡觉都睁着一只眼。',
        '别碰那个箱子。昨天它还没有牙。',
        '抓到一个异世界的入侵者，够我们团吃三年。',
        '这附近的怪物，够我们忙上一个月。',
        '一个人上路？水带够，药膏也带够，命只有一条。',
        '地图我带了。是不是这个世界的，没看。',
        '悬赏上画的人，怎么有点像你？哈哈，开玩笑的。',
      ],
    }),
  },

  sole: {
    善良商店: {
      name: '神圣选民',
      camp: '善良',
      text: '你是心向光明之人，愿圣光忽悠……啊，不是，是护佑你。',
      hateText: '你非心向光明之人，还是离开吧。',
      profession: '神圣选民',
      shop: {
        一次性烹饪锅: 1,
        宓兰香精: 1,
        敌对感知卷轴: 2,
        捕捉缰绳: 2,
        精英缰绳: 5,
        传说缰绳: 10,
        神话缰绳: 20,
        装备保养油: 10,
        '坐骑：皇家狮鹫': 100,
        '坐骑：雷霆巨蜥': 300,
        '坐骑：虚无梦魇': 1000,
        欧伦斯城商会通讯器: 20,
      },
    },
  },
};
