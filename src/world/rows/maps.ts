import type { MapCfg } from '../types';

/** Tier → the maps of which it gets one by chance. */
export const maps: (Partial<MapCfg> & { name: string })[][] = [
  [
    {
      name: '孤岛',
      level: [1, 10],
      worldBoss: '哥布林英雄',
      mythMonster: ['神性史莱姆', '扭曲邪物'],
      finalBoss: '巨神飞鱼',
    },
  ],
  [
    {
      name: '地底',
      level: [11, 20],
      worldBoss: '地穴领主',
      mythMonster: ['远古残魂', '扭曲的憎恨'],
      finalBoss: '火元素领主',
    },
    {
      name: '海脊',
      level: [11, 20],
      worldBoss: '独角海象',
      mythMonster: ['鱼人祭司', '血肉幽灵船'],
      finalBoss: '水元素领主',
    },
  ],
  [
    {
      name: '半岛',
      level: [21, 30],
      worldBoss: '兽人酋长',
      mythMonster: ['魔晶巨人', '扭曲晶魂'],
      finalBoss: '利维坦幼体',
    },
  ],
  [
    {
      name: '大陆',
      level: [31, 40],
      worldBoss: '死亡骑士',
      mythMonster: ['荒芜亚龙', '绿龙幼崽', '无名肉山'],
      finalBoss: '比蒙巨兽',
    },
  ],
  [
    {
      name: '死地',
      level: [41, 50],
      worldBoss: '大剑士',
      mythMonster: ['青年黑龙', '诅咒凶魂', '死离人形'],
      finalBoss: '龙巫妖',
    },
  ],
  [
    {
      name: '战场',
      level: [51, 60],
      worldBoss: '神眷圣骑士',
      mythMonster: ['幽灵龙', '腐烂吸血鬼'],
      finalBoss: '六翼天使',
    },
  ],
  [
    {
      name: '帝国',
      level: [61, 70],
      worldBoss: '沙暴地龙',
      mythMonster: ['使徒行者', '深渊领主'],
      finalBoss: '神降祭祀',
    },
  ],
  [
    {
      name: '龙谷',
      level: [71, 80],
      worldBoss: '五首龙神',
      mythMonster: [],
      finalBoss: '龙族吞噬者',
    },
  ],
  [
    {
      name: '神界',
      level: [81, 90],
      worldBoss: '生命之神',
      mythMonster: ['五首龙神'],
      finalBoss: '远古死神',
      endTerrain: '神座',
      endBoss: '生命之神',
    },
  ],
];

/** Map → the terrains of its cells. */
export const palettes: Record<string, string> = {
  孤岛: '草原 丘陵 森林 戈壁 沙漠 绿洲 河滩 峡谷 湖泊 山脉 洞穴 沼泽 海滩',
  地底: '溶洞 矿坑 暗河 熔岩 苔洞 通道 遗迹',
  海脊: '浅底 海滩 珊瑚 礁石 旋涡 深水 矿壁 滩涂',
  半岛: '草原 丘陵 森林 河滩 山脉 洞穴 海滩 部落 废墟 晶林',
  大陆: '草原 丘陵 森林 戈壁 河滩 峡谷 湖泊 山脉 洞穴 沼泽 氏族 盆地 兽穴',
  死地: '焦土 墓园 坟场 肉林 残骸 血池 鬼堡 骨山',
  战场: '草原 丘陵 河滩 沼泽 坑洞 营地',
  帝国: '草原 丘陵 森林 河滩 湖泊 山脉 村庄 城镇',
  龙谷: '森林 河滩 峡谷 湖泊 山脉 洞穴 沼泽',
  神界: '草原 丘陵 森林 河滩 山脉',
};

/**
 * Terrains → what may stand below them and to their right. A terrain need not join itself, nor accept those
 * that accept it.
 */
export const joins: Record<string, string> = {
  草原: '草原 丘陵 森林 戈壁 河滩 湖泊 山脉 洞穴 海滩 部落 废墟 晶林 氏族 坑洞 营地 村庄 城镇',
  丘陵: '草原 丘陵 森林 戈壁 河滩 峡谷 湖泊 山脉 洞穴 海滩 部落 废墟 晶林 氏族 坑洞 营地 村庄 城镇',
  森林: '草原 丘陵 森林 河滩 湖泊 山脉 沼泽 部落 废墟 晶林 氏族 兽穴 村庄 城镇',
  戈壁: '草原 丘陵 戈壁 沙漠 河滩 峡谷 山脉 氏族',
  沙漠: '戈壁 沙漠 绿洲 峡谷 山脉 海滩',
  绿洲: '沙漠 绿洲',
  河滩: '草原 丘陵 森林 戈壁 河滩 峡谷 湖泊 山脉 洞穴 沼泽 海滩 部落 废墟 晶林 氏族 坑洞 营地 村庄 城镇',
  峡谷: '丘陵 戈壁 沙漠 河滩 峡谷 山脉 洞穴 海滩 氏族 盆地 兽穴',
  湖泊: '草原 丘陵 森林 河滩 湖泊 山脉 沼泽 氏族 村庄 城镇',
  山脉: '草原 丘陵 森林 戈壁 沙漠 河滩 峡谷 湖泊 山脉 洞穴 海滩 部落 废墟 晶林 氏族 盆地 兽穴 村庄 城镇',
  洞穴: '草原 丘陵 森林 戈壁 峡谷 山脉 洞穴 部落 废墟 晶林 氏族 兽穴',
  沼泽: '森林 河滩 湖泊 沼泽 海滩 氏族 兽穴 坑洞 营地',
  海滩: '草原 丘陵 河滩 峡谷 山脉 海滩 部落 废墟 晶林 浅底 珊瑚 礁石 旋涡 深水 矿壁 滩涂',
  '溶洞 矿坑 暗河 熔岩 通道': '溶洞 矿坑 暗河 熔岩 苔洞 通道 遗迹',
  '苔洞 遗迹': '溶洞 矿坑 暗河 熔岩 苔洞 通道 遗迹',
  '浅底 珊瑚 礁石 旋涡 深水 矿壁 滩涂': '浅底 海滩 珊瑚 礁石 旋涡 深水 矿壁 滩涂',
  '部落 废墟 晶林': '草原 丘陵 森林 河滩 山脉 洞穴 海滩 部落 废墟 晶林',
  氏族: '草原 丘陵 森林 戈壁 河滩 峡谷 湖泊 山脉 洞穴 沼泽',
  盆地: '峡谷 山脉 盆地',
  兽穴: '森林 峡谷 山脉 洞穴 沼泽',
  '焦土 墓园 坟场 肉林 残骸 血池 鬼堡 骨山': '焦土 墓园 坟场 肉林 残骸 血池 鬼堡 骨山',
  营地: '草原 丘陵 河滩 沼泽',
  坑洞: '草原 丘陵 河滩 沼泽 坑洞',
  村庄: '草原 丘陵 森林 河滩 湖泊 山脉 村庄 城镇',
  城镇: '草原 丘陵 森林 河滩 湖泊 山脉 村庄',
};

/** Terrains → the colour of their names on the maps. */
export const colors: Record<string, string> = {
  '神殿 洞穴 溶洞 礁石 焦土': '#a90000',
  草原: 'green',
  丘陵: '#6b6c6b',
  森林: '#003980',
  '戈壁 矿坑 滩涂 骨山': '#9e9e9e',
  '沙漠 盆地': '#ffb101',
  '绿洲 苔洞': '#0cff0c',
  '河滩 暗河': '#89ccdb',
  '峡谷 浅底': '#b3806d',
  '湖泊 旋涡': '#2196f3',
  '山脉 通道 坑洞': '#cb6904',
  '沼泽 遗迹 废墟 坟场 残骸 城镇': '#795548',
  '海滩 鬼堡': '#0037ff',
  '熔岩 血池': 'red',
  '珊瑚 晶林 兽穴 肉林': '#9c27b0',
  深水: '#0007d4',
  矿壁: '#29ffe9',
  '部落 氏族 墓园 营地 村庄': '#009688',
};
