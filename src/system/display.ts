import { host } from '../core/host';
import { join, markup } from '../core/markup';
import { msg, showText, winMsg } from '../core/messages';
import { conf, data } from '../core/record';
import { session } from '../core/session';
import { saveConf } from '../core/store';
import { monsterCfgs, playerCustomBoss } from '../core/tables';
import { taskOver } from '../tasks/guide';

const mostColumns = 3;
/** Least time between two drawings during automatic fights, in ms: they change the page up to twenty times a second. */
const calmPause = 200;
const dayColors = 'dayColors';

/** Whether to use night colours: if the player switched them on, or the device has them and he didn't switch them off. */
export const isNight = (): boolean => conf.darkModel || (host.isDark() && !host.flag(dayColors));

/** The settings that apply to the whole page. */
export const getLook = () => ({
  isNight: isNight(),
  isBottomWin: Boolean(conf.isBottomWin),
  pictureOpacity: conf.bgOpacity,
  pause: session.stopAutoKillMonster ? 0 : calmPause,
});

export function toggleNight(): void {
  const isOn = !isNight();
  conf.darkModel = isOn;
  host.setFlag(dayColors, isOn ? null : '1');
  saveConf();
}

/** Where the phone keeps the saves. */
export function seeSavePath(): void {
  const shell = host.shell();
  if (!shell) {
    winMsg('无法获取存档位置');
    return;
  }
  showText(
    '存档位置',
    join(
      [
        '一般安卓手机的存档位置最前面一段都会显示“/storage/emulated/0/Android”，其实/0/就是你的根目录，打开文件管理器后，从Android文件夹开始一级一级往下找就行',
        `未授权外部文件存储权限时的存档位置：${shell.oldPath?.() ?? ''}`,
        `已授权外部文件存储权限时的存档位置：${shell.newPath?.() ?? ''}`,
      ],
      markup`<br>`,
    ),
  );
}

/** Moves the close button of all windows from their head to their foot, or back. */
export function toggleBottomWin(): void {
  conf.isBottomWin = !conf.isBottomWin;
  saveConf();
}

/** One more column for the facilities of a home; after the last, one again. */
export function changeHomeNum(): void {
  taskOver('111');
  conf.homeNum = (conf.homeNum % mostColumns) + 1;
  saveConf();
}

/** How much of the player's own pictures shines through. */
export function setImgColor(): void {
  const answer = host.prompt(
    '请输入透明度（请输入1~100，你输入别的也行，但是效果不保证）',
    String(Math.round(Number(conf.bgOpacity) * 100)),
  );
  if (answer?.trim() && Number.isFinite(Number(answer))) conf.bgOpacity = (Number(answer) / 100).toFixed(2);
  saveConf();
}

/** Lists the myth monsters that this character never killed, in a window and in the log. */
export function showUnkillMyth(): void {
  const names = [...monsterCfgs]
    .filter(
      ([name, { type }]) =>
        type === '神话' && !name.includes('宝石巨人') && name !== '创世神' && !playerCustomBoss.has(name),
    )
    .map(([name]) => name)
    .filter((name) => !data.killedMyth.includes(name));
  const text = `你未击杀过的神话怪(宝石巨人和创世神不计入)有：${names.join('，')}`;
  msg(text);
  showText('未击杀神话', text);
}
