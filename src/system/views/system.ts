/*
 * Draws the system window: four pages behind tabs, with a line about the current world above them.
 * The module variable page says which one is on show; a tab sets it and draw looks the page up in
 * pages. Most entries only hand over to functions of other modules and show the present value as a
 * mark. Everything depends on session.playing: without a running game there are no tabs and no
 * world line, and the first page is drawn whatever page holds.
 */
import { html, nothing } from 'lit-html';
import { openCybernet } from '../../codex/codex';
import { conf, data, diff, getLevelNow } from '../../core/record';
import { close, open } from '../../core/screen';
import { session } from '../../core/session';
import { button, entry, onOff, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { taskOver } from '../../tasks/guide';
import { changeHomeNum, seeSavePath, setImgColor, showUnkillMyth, toggleBottomWin } from '../display';
import { mayChooseRules, ruleSets, toggleDlc } from '../ruleSets';
import { uploadSaves } from '../saveFile';
import {
  clearCache,
  openSaves,
  restart,
  restoreSaved,
  safeExit,
  slotNames,
  switchDifficulty,
} from '../slots';
import { openDieLog, openLogs, openNewBattleLog } from './logs';
import { renderEffectiveExpWin, renderEffectiveLuckWin } from './sliders';

/** The page 操作. Without a running game it holds what may still help. */
const actions = () => html`
  ${
    session.playing
      ? html`<p class="hint-text red">原本的成就按钮和各项开关（例如饥饿提醒开关）都移动到了主页面的功能按钮中，位于探索、安家按钮那块区域</p>`
      : nothing
  }
  <div class="list">
    ${entry('删号重玩', () => void restart(), { note: '删除当前角色，重新选择种族', name: 'deletes' })}
    ${entry('切换难度', switchDifficulty, { mark: diff, note: '每个难度有各自的存档' })}
    ${entry('清除缓存', clearCache, {
      note: data.dlcHandSave ? '重新载入游戏，回到上次保存的进度' : '重新载入游戏，存档不受影响',
    })}
    ${entry('切换存档', openSaves, { mark: `存档${slotNames.indexOf(conf.savedName) + 1}` })}
    ${
      session.playing
        ? entry('防卡死销毁物品', () => open('anti-jamming'), { note: '背包或仓库东西太多而卡顿时使用' })
        : nothing
    }
    ${entry('存档还原', () => void restoreSaved(), { note: '回到上一次自动备份' })}
    ${session.playing ? entry('安全退出', safeExit, { note: '先存好档，再离开游戏' }) : nothing}
    ${entry('存档位置', seeSavePath)}
    ${entry('上传存档', uploadSaves, { note: '把当前存档导出为文件；在“切换存档”中点一个空存档，就能读取' })}
  </div>`;

/**
 * The hint stands outside the condition, so a player who may not choose rule sets reads why the
 * page is otherwise blank.
 */
const rules =
  () => html`<p class="hint-text red">只有扩展难度（或使用DLC体验券）才有DLC，其他难度这里是空白的</p>
  ${
    mayChooseRules()
      ? html`<div class="list">
          ${ruleSets.map((set) => onOff(set.label, data[set.flag], () => toggleDlc(set), set.text))}
        </div>`
      : nothing
  }`;

/**
 * A 0 in either effective value means that it isn't in use, so the marks test for truth and show
 * 未启用 instead of 0. The opacity is converted before use: 0.35 is shown as 35%.
 */
const settings = () => html`<div class="list">
  ${entry('关闭按钮位置', toggleBottomWin, { mark: conf.isBottomWin ? '下方' : '上方' })}
  ${entry('家设施列数', changeHomeNum, { mark: conf.homeNum })}
  ${entry('设置图片透明度', setImgColor, { mark: `${Math.round(Number(conf.bgOpacity) * 100)}%` })}
  ${entry('设置有效幸运值', renderEffectiveLuckWin, { mark: data.effectiveLuck || '未启用' })}
  ${entry('设置有效经验加成', renderEffectiveExpWin, { mark: data.effectiveExp ? `${data.effectiveExp}%` : '未启用' })}
</div>`;

/**
 * The entries that use an opener also complete a guide task; those that call open directly don't.
 */
const records = () => html`<div class="list">
  ${entry('更新日志', () => open('update-logs-win'))}
  ${entry('游戏日志', openLogs)}
  ${entry('死亡日志', openDieLog)}
  ${entry('无限副本击杀记录', () => open('dungeon-killed-level-rank'))}
  ${entry('游戏数据统计', () => open('statistics-win'))}
  ${entry('查看未击杀神话', showUnkillMyth)}
  ${entry('最近战斗日志', openNewBattleLog)}
  ${entry('公告', () => open('annos'))}
</div>`;

/**
 * The keys serve as tab titles and their order as the order of the tabs, so a page is added by one
 * more entry here.
 */
const pages = { 操作: actions, DLC: rules, 设置: settings, 记录: records };
type Page = keyof typeof pages;
/**
 * Object.keys is typed as string[], so the cast is needed to keep the tab names tied to pages.
 */
const names = Object.keys(pages) as Page[];
/**
 * Kept outside the view, so the window comes back on the page that was last chosen.
 */
let page: Page = '操作';

/**
 * Choosing DLC also completes a guide task; repeated visits change nothing, as taskOver skips a
 * finished task.
 */
function clickSystemHead(name: Page): void {
  page = name;
  if (page === 'DLC') taskOver('109');
}

/** The current world, and the codex in the upper right corner, where the welcome message says that it is. */
function worldLine() {
  const { name, level } = data.world;
  // level holds the two ends of the range, and both go through getLevelNow, so the line shows
  // converted levels and not the ones in the record.
  const [lowest, highest] = level.map(getLevelNow);
  // Monsters of any level live in a dungeon.
  return html`<div class="world-line">
    <span>${name}${data.inDungeon ? '' : `(${lowest}~${highest})`}</span>${button('图鉴', openCybernet, { kind: 'small' })}
  </div>`;
}

/**
 * The system window. If the slot's game can't be played, only this window opens, with what may still help: another
 * slot, the backup, a new beginning.
 */
export const system: View = {
  name: 'system',
  kind: 'window',
  title: '系统',
  // Skips worldLine when no game is running, so data.world is read only during play.
  draw: () => (session.playing ? html`${worldLine()}${pages[page]()}` : actions()),
  foot: () => (session.playing ? tabs(names, page, clickSystemHead) : nothing),
  // Without a running game the request to close is ignored, as this window is then the only one
  // open and closing it would leave the player with nothing to tap.
  onClose: () => {
    if (session.playing) close('system');
  },
};
