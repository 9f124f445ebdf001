import { html } from 'lit-html';
import { conf, diff } from '../../core/record';
import { session } from '../../core/session';
import { button, buttons, foot } from '../../page/parts';
import type { View } from '../../page/view';
import { leaveGame, openSaves, restart, restoreSaved } from '../../system/slots';
import { accept } from '../begin';
import { stopStart } from '../play';

/** What the player agrees to, once for each install. */
export const consent: View = {
  name: 'consent',
  kind: 'window',
  noBack: true,
  draw: () => html`<header class="win-head"><h1>欢迎来到荒野行旅</h1></header>
    <div class="win-body prose">
      <p>开始之前，请花一分钟读完这份隐私说明。</p>
      <ol>
        <li>无需注册，也无需登录。</li>
        <li>我们不收集你的任何个人信息。</li>
        <li>你的存档只保存在这台设备上。</li>
        <li>只会用到一项设备权限：文件存储权限。</li>
        <li>不给这项权限，游戏也能正常进行。</li>
      </ol>
      <h2>隐私政策</h2>
      <p><b>个人信息</b><br />本游戏是单机游戏，没有账号，不收集、不上传、不分享任何个人信息。</p>
      <p>
        <b>设备权限</b><br />文件存储权限，用于游戏存档。使用前会先征求你的同意，你可以随时在系统设置中撤回授权。
      </p>
      <p><b>政策变更</b><br />如果本政策有所变更，我们会在新版本中更新此页，并再次征求你的同意。</p>
    </div>
    ${foot(
      buttons(
        button('拒绝', () => leaveGame('不同意就不会开始游戏，直接关闭这个页面即可。')),
        button('同意', accept, { kind: 'main' }),
      ),
    )}`,
};

/** Shown while the slot is being read. It doesn't offer to delete a game that may well be sound. */
const reading = html`<p>正在读取存档，请稍等。</p>
  <p>如果一直停在这里，请关闭其他正在运行本游戏的页面，再重新打开。存档还在，请不要清除应用数据。</p>`;

/** Leaves the unreadable slot for the list of all others. */
function leaveUnread(): void {
  stopStart();
  openSaves();
}

const unreadable = () => html`<p>如果你打开游戏后停留在这个位置，有以下2种可能：</p>
  <p>1、如果你是第一次打开游戏，说明你的手机无法运行本游戏，请更新系统或浏览器后再试。</p>
  <p>
    2、如果你之前能正常游戏，说明当前存档（${diff}
    ${conf.savedName?.split('-')[1] ?? 1}号存档）已损坏，无法自动修复。“存档还原”会回到上一次自动备份；“删号重玩”会删除这个存档并重新开始，其他存档不受影响；清除应用数据则会删除所有存档。
  </p>
  ${button('存档还原', restoreSaved, { kind: 'main' })} ${button('切换存档', leaveUnread)}
  ${button('删号重玩', restart, { kind: 'danger' })}`;

/** Covers the page until the slot is read; stays where it can't be. */
export const startWarning: View = {
  name: 'start-warning',
  kind: 'overlay',
  noBack: true,
  draw: () => html`<div class="box prose">${session.damaged ? unreadable() : reading}</div>`,
};
