import { host } from '../core/host';
import { msg } from '../core/messages';

/** Name → address of the player's own picture; each name is asked for once. */
const pictures = new Map<string, string>();

/** The player's own picture of a terrain, a race or a monster; empty where there is none. */
export function getImg(name: string): string {
  const known = pictures.get(name);
  if (known !== undefined) return known;
  pictures.set(name, '');
  try {
    pictures.set(name, host.shell()?.getImg?.(name) ?? '');
  } catch (error) {
    msg(`玩家自定义图片[${name}]加载失败：${error}`);
  }
  return pictures.get(name) ?? '';
}
