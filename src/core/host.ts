/** The bridge of the phone's shell; every call may be missing. */
interface Shell {
  exit?(): void;
  oldPath?(): string;
  newPath?(): string;
  getImg?(name: string): string;
}

/** The world outside. Tests put their own in its place. */
export interface Host {
  /** The clock on the wall, which may be set at any time. */
  now(): number;
  /** Only ever goes forward. */
  uptime(): number;
  /** The system's dialogues block: what asks has its answer at once. */
  confirm(text: string): boolean;
  prompt(text: string, offered?: string): string | null;
  alert(text: string): void;
  later(run: () => void, ms: number): number;
  every(run: () => void, ms: number): number;
  cancel(timer: number): void;
  /** Small flags that outlive the page. */
  flag(key: string): string | null;
  setFlag(key: string, value: string | null): void;
  /** The keys of all that are set. */
  flags(): string[];
  get(url: string, ms: number): Promise<string>;
  shell(): Shell | null;
  /** The device shows night colours. */
  isDark(): boolean;
  reload(): void;
  /** The page's own address, and the way to another one. */
  address(): string;
  goTo(address: string): void;
  /**
   * Tells of every tap and key, whenever the page is hidden or left, whenever the player turns to it, and whenever
   * another page has set a flag. Where `left` answers true, something would be lost, and the browser asks first.
   */
  watch(touched: () => void, left: () => boolean, sought: () => void, flagged: () => void): void;
  /** The game runs in an iPhone's own browser, not from the home screen and in no other app. */
  isInSafari(): boolean;
  /** Whether the browser drops what a page writes into its database while it is being left. */
  dropsLastWrite(): boolean;
  /** Hands a file to the player, by sharing or as a download. False where he didn't want it after all. */
  giveFile(name: string, content: string): Promise<boolean>;
  /** Lets the player choose a file; null where he doesn't. */
  takeFile(): Promise<Blob | null>;
}

declare global {
  interface Window {
    phoneShell?: Shell;
  }
  interface Navigator {
    /** On iPhones and iPads alone: the page was opened from the home screen. */
    standalone?: boolean;
  }
}

/** Other browsers there put their own name among these. */
const safari = /Version\/[\d.]+( Mobile\/\w+)? Safari\/[\d.]+$/;
export const isInSafari = () =>
  navigator.standalone === false && navigator.maxTouchPoints > 0 && safari.test(navigator.userAgent);

async function giveFile(name: string, content: string): Promise<boolean> {
  const file = new File([content], name, { type: 'text/plain' });
  if (navigator.canShare?.({ files: [file] })) {
    try {
      await navigator.share({ files: [file] });
      return true;
    } catch (error) {
      if ((error as Error).name === 'AbortError') return false;
    }
  }
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  return true;
}

function takeFile(): Promise<Blob | null> {
  const chooser = document.createElement('input');
  chooser.type = 'file';
  chooser.hidden = true;
  // On iPhones one that stands nowhere may be forgotten while the player still chooses.
  document.body.append(chooser);
  return new Promise<Blob | null>((choose) => {
    chooser.onchange = () => choose(chooser.files?.[0] ?? null);
    chooser.oncancel = () => choose(null);
    chooser.click();
  }).finally(() => chooser.remove());
}

/** Flags that the device doesn't take live as long as the page. */
const ownFlags = new Map<string, string>();

function flag(key: string): string | null {
  const own = ownFlags.get(key);
  if (own !== undefined) return own;
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

function setFlag(key: string, value: string | null): void {
  ownFlags.delete(key);
  try {
    if (value === null) localStorage.removeItem(key);
    else localStorage.setItem(key, value);
  } catch {
    if (value !== null) ownFlags.set(key, value);
  }
}

function flags(): string[] {
  try {
    return Object.keys(localStorage);
  } catch {
    return [];
  }
}

const browser: Host = {
  now: () => Date.now(),
  uptime: () => performance.now(),
  confirm: (text) => window.confirm(text),
  prompt: (text, offered) => window.prompt(text, offered),
  alert: (text) => window.alert(text),
  later: (run, ms) => window.setTimeout(run, ms),
  every: (run, ms) => window.setInterval(run, ms),
  cancel: (timer) => window.clearTimeout(timer),
  flag,
  setFlag,
  flags,
  async get(url, ms) {
    const answer = await fetch(url, { signal: AbortSignal.timeout(ms), cache: 'no-store' });
    if (!answer.ok) throw new Error(`${answer.status}`);
    return answer.text();
  },
  shell: () => window.phoneShell ?? null,
  isDark: () => matchMedia('(prefers-color-scheme: dark)').matches,
  reload: () => location.reload(),
  address: () => location.href,
  goTo: (address) => location.assign(address),
  watch(touched, left, sought, flagged) {
    for (const event of ['pointerdown', 'pointerup', 'keydown', 'click']) {
      window.addEventListener(event, touched, { capture: true, passive: true });
    }
    // The next page may have read the game before this one is told that it is hidden.
    window.addEventListener('beforeunload', (event) => {
      // Up to version 118 Chromium heeds nothing else.
      if (left()) event.returnValue = true;
    });
    window.addEventListener('pagehide', left);
    document.addEventListener('visibilitychange', () => (document.hidden ? left() : sought()));
    window.addEventListener('focus', sought);
    window.addEventListener('storage', flagged);
    // A page that comes back out of the browser's memory holds an old game.
    window.addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
    const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    if (navigation?.type === 'back_forward') location.reload();
  },
  isInSafari,
  // WebKit begins a transaction only once the page has had another turn. Chromium loses one in ten up to 123,
  // and none from 131 on.
  dropsLastWrite: () =>
    navigator.vendor.startsWith('Apple') || Number(navigator.userAgent.match(/Chrome\/(\d+)/)?.[1]) < 130,
  giveFile,
  takeFile,
};

export let host: Host = browser;

export function setHost(other: Host): void {
  host = other;
}
