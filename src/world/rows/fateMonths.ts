import type { FateMonth } from '../types';

/** Themes of a game month. One without a number is asked for by name, in the rule that it changes. */
export const fateMonths: FateMonth[] = [
  { name: '丰饶之月', gathered: 1, text: '采集获得资源的数量上下限+1' },
  { name: '贫瘠之月', gathered: -1, text: '采集获得资源的数量上下限-1' },
  { name: '暴动之月', ambush: 10, text: '怪物主动攻击概率+10%' },
  { name: '平静之月', ambush: -10, text: '怪物主动攻击概率-10%，挑战种族不受平静之月影响' },
  { name: '命运波动之月', spread: 0.1, text: '攻击波动上下限+10%' },
  { name: '命运平稳之月', spread: -0.1, text: '攻击波动上下限-10%' },
  { name: '行商之月', text: '每个商人都有50%概率额外再出售一件物品' },
  { name: '缺货之月', text: '每个商人都有50%概率不出售物品' },
  { name: '腐蚀之月', text: '护甲磨损时有50%概率额外消耗1耐久' },
  { name: '牢固之月', text: '护甲磨损时有50%概率不消耗耐久' },
  { name: '富有之月', loot: 1, text: '怪物所有自身的掉落物(不包括额外掉落物)上下限+1' },
  { name: '贫穷之月', loot: -1, text: '怪物所有自身的掉落物(不包括额外掉落物)上下限-1' },
  { name: '献祭之月', text: '神殿只会发布献祭任务' },
  { name: '猎杀之月', text: '神殿只会发布猎杀任务' },
  { name: '勤奋之月', exp: 0.5, text: '打怪获得的经验+50%' },
  { name: '懒惰之月', exp: -0.5, text: '打怪获得的经验-50%' },
  { name: '骚动之月', monsters: 10, text: '怪物出现的概率+10，包括精英和传说等怪物' },
  {
    name: '休眠之月',
    monsters: -10,
    text: '怪物出现的概率-10，出现概率低于10%的怪物将不会在本月出现，挑战种族不受休眠之月影响',
  },
];
