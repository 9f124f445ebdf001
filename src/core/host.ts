/** What an app around the page may offer; each function may be missing. */
interface Shell {
  exit?(): void;
  oldPath?(): string;
  newPath?(): string;
  getImg?(name: string): string;
}

/** Everything outside the game: clock, timers, dialogues, storage, files. Tests put their own in its place. */
export interface Host {
  /** The device's time in ms, which the player may set at any moment. */
  now(): number;
  /** Milliseconds since the page was opened; only ever goes forward. */
  uptime(): number;
  /** The system's dialogues: each call returns when the player has answered. */
  confirm(text: string): boolean;
  prompt(text: string, offered?: string): string | null;
  alert(text: string): void;
  later(run: () => void, ms: number): number;
  every(run: () => void, ms: number): number;
  cancel(timer: number): void;
  /** Small flags that outlive the page. */
  flag(key: string): string | null;
  setFlag(key: string, value: string | null): void;
  /** The keys of all flags that are set. */
  flags(): string[];
  get(url: string, ms: number): Promise<string>;
  shell(): Shell | null;
  /** Whether the device is set to dark colours. */
  isDark(): boolean;
  reload(): void;
  /** The page's own address, and the way to another one. */
  address(): string;
  goTo(address: string): void;
  /**
   * Calls `touched` at every tap and key, `left` when the page is hidden or left, `sought` when the player returns to
   * it, and `flagged` when another page has set a flag. If `left` answers true, the browser asks before it leaves.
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

/** How Safari ends its user agent; other browsers on iPhones put their own name among these. */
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
  // On iPhones a chooser outside the document may be dropped while the player still chooses.
  document.body.append(chooser);
  return new Promise<Blob | null>((choose) => {
    chooser.onchange = () => choose(chooser.files?.[0] ?? null);
    chooser.oncancel = () => choose(null);
    chooser.click();
  }).finally(() => chooser.remove());
}

/** Flags that the device doesn't store: they last as long as the page. */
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

/** Asked at each drawing: a query of its own each time would cost more than what it answers. */
const darkScheme = globalThis.matchMedia?.('(prefers-color-scheme: dark)');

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
  isDark: () => darkScheme.matches,
  reload: () => location.reload(),
  address: () => location.href,
  goTo: (address) => location.assign(address),
  watch(touched, left, sought, flagged) {
    for (const event of ['pointerdown', 'pointerup', 'keydown', 'click']) {
      window.addEventListener(event, touched, { capture: true, passive: true });
    }
    // `pagehide` may come too late: by then the next page may have read the game.
    window.addEventListener('beforeunload', (event) => {
      // Chromium up to version 118 asks only for this, not for `preventDefault()`.
      if (left()) event.returnValue = true;
    });
    window.addEventListener('pagehide', left);
    document.addEventListener('visibilitychange', () => (document.hidden ? left() : sought()));
    window.addEventListener('focus', sought);
    window.addEventListener('storage', flagged);
    // A page that the browser brings back from its memory holds an old game.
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
