import { host } from '../core/host';
import { reportError } from '../core/messages';
import { type Difficulty, diff, setDiff } from '../core/record';
import { close, isOpen, open } from '../core/screen';
import { loadDiff, saveDiff, takeLostSlots } from '../core/slots';
import { startSelectRace } from './load';
import { startGuard } from './play';

const agreed = 'isOk4Install';
const toldOfPermission = 'giveGrantMsg';

/** Opens the game; on a new device the player first has to accept the privacy notice. */
export function begin(): void {
  if (host.flag(agreed) !== '1') open('consent');
  else openGame();
}

export function accept(): void {
  // Ignores the second of two quick taps.
  if (!isOpen('consent')) return;
  host.setFlag(agreed, '1');
  close('consent');
  openGame();
}

function openGame(): void {
  open('start-warning');
  void startGuard(findSlot);
}

async function findSlot(): Promise<void> {
  setDiff(await loadDiff());
  if (host.shell() && !host.flag(toldOfPermission)) {
    host.setFlag(toldOfPermission, 'true');
    host.alert(
      '请给游戏授权《外部存储权限》，否则存档会存放在data文件夹内，安卓11开始会让你很难操作你的存档。不知道为什么，游戏本身不会提示你授权，需要手动授权，授权方式请百度，不授权也行，不影响游戏本身的功能。存档具体位置，请查看“系统”中的“存档位置”按钮。如果授权后提示坏档，可以取消授权，有个别玩家反馈过这个问题，但我使用他的存档并没有问题，猜测和机型或者系统版本有关',
    );
  }
  if (diff) return startSelectRace();
  const lost = await takeLostSlots();
  if (lost.length) {
    const names = lost.map((slot) => (slot.startsWith('mirenstride') ? `正常难度${slot}` : slot));
    host.alert(
      `${names.join('、').replaceAll('mirenstride-', '存档')}已损坏，无法读取：浏览器丢失了这台设备上的全部存档。请从头开始；如果用“上传存档”导出过文件，选好难度后点“切换存档”，再点一个空存档读取。`,
    );
  }
  close('start-warning');
  open('select-diff');
}

export function chooseDifficulty(difficulty: Difficulty): void {
  if (!isOpen('select-diff')) return;
  setDiff(difficulty);
  // If this can't be written, the next start asks for the difficulty again. The game begins and is saved all the same.
  saveDiff(difficulty).catch(reportError);
  void startSelectRace();
  close('select-diff');
}
