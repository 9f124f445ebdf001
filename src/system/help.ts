/*
 * Holds the state behind two help windows: the common questions, and a keyword search of the
 * codex. The question window depends on which entries are unfolded, the search window on the list
 * of past answers. Both live in module variables and are not saved, so they last until the page is
 * reloaded.
 */
import { type CodexEntry, noAiAsk } from '../codex/codex';
import { codexLink, markup, type Text } from '../core/markup';
import { winMsg } from '../core/messages';
import { open } from '../core/screen';
import { taskOver } from '../tasks/guide';

interface Question {
  question: string;
  answer: Text;
}

/** What newcomers ask most. */
export const commonQuestions: readonly Question[] = [
  {
    question: '哪里有攻略？',
    answer: '打开“系统-图鉴”，大部分问题都能在里面找到答案。其中的“系统-图鉴-说明”请至少完整看一遍。',
  },
  {
    question: '怎么搬家？',
    answer: markup`从第三张地图开始，3级的家有传送门：先清空仓库，再传送到新家即可。在那之前，可以把家安在神殿，或孤岛通往下一张地图的入口，再用次元钥匙${codexLink('次元钥匙')}或经由入口把仓库里的东西搬过去。`,
  },
  {
    question: '使用了图纸为什么不能制造装备？',
    answer: '在背包使用图纸只是学会锻造方法，装备要在1级家的锻造台锻造。',
  },
  {
    question: '页面变红了或者变黄了是什么意思？',
    answer:
      '变红：血量低于20%，饥饿或水分低于20，或者负重超过上限。变黄：负重超过上限的80%。可以在“功能-状态提醒”中关闭。',
  },
  {
    question: '怎么找游荡的神话怪（例如神性史莱姆）？',
    answer: markup`在孤岛只能碰运气。到了第二张地图，2级家可以制造灵魂追猎${codexLink('灵魂追猎')}，使用后地图上会标出神话怪的位置。`,
  },
  {
    question: '牵引卷轴召唤过来的世界BOSS怎么打？',
    answer: '打几下就逃跑，然后再次召唤。世界BOSS不会回血，而逃跑会重置它的攻击和防御。',
  },
  {
    question: '为什么水分消耗突然变成饥饿消耗的双倍了？',
    answer: '因为夏天到了，详见“图鉴-说明-季节和日夜”。',
  },
  {
    question: '怎么一转和二转？',
    answer: markup`把家升到4级，在神力窃取室制造天赋神晶${codexLink('天赋神晶')}，再到天赋祭坛${codexLink('天赋祭坛')}用它制造你的觉醒道具，60级后使用，完成一转。90级后使用神灵之力${codexLink('神灵之力')}，完成二转。`,
  },
  {
    question: '坐骑技能怎么制造？',
    answer: '骑上带有技能的坐骑，制作页面里就会出现它的技能石。',
  },
  {
    question: '不小心把重要物品丢掉了怎么办？',
    answer:
      '在离开当前地点之前，点击“拾取”可以捡回丢弃的物品。重要物品请先上锁：点击物品窗口左上角的小锁即可。',
  },
];

/** Opens the common questions, each with its answer folded away. */
export function renderAskWin(): void {
  // Clearing comes before opening, so the window doesn't show answers left unfolded from its last
  // visit.
  taskOver('101');
  unfolded.clear();
  open('ask-win');
}

/**
 * Holds the question objects themselves, so a lookup works only with the entries of
 * `commonQuestions`, not with copies.
 */
export const unfolded = new Set<Question>();

interface Answer {
  asked: string;
  nameHas: CodexEntry[];
  contentHas: CodexEntry[];
}

/** What was searched for since the page was opened, the newest first. */
export const answers: Answer[] = [];

/**
 * Unlike the common questions, earlier answers are kept when this window opens again.
 */
export function renderAiAskWin(): void {
  taskOver('100');
  open('ai-ask-win');
}

/** Searches the codex. Answers whether there was anything to search for. */
export function askAi(asked: string): boolean {
  if (!asked) {
    winMsg('请输入关键字');
    return false;
  }
  // A search that finds nothing is listed as well, and still answers true: only an empty keyword
  // gives false.
  answers.unshift({ asked, ...noAiAsk(asked) });
  return true;
}
