/** The lightness at which a colour can be read, from 0 to 1, on the ground of the day and on that of the night. */
const readable = { day: [0, 0.5], night: [0.76, 1] } as const;

type Color = [red: number, green: number, blue: number];

const linear = (part: number) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4);
const curved = (part: number) => (part <= 0.0031308 ? part * 12.92 : 1.055 * part ** (1 / 2.4) - 0.055);

/** To Oklab, whose lightness is that which the eye sees. */
function toLab(color: Color): Color {
  const [r, g, b] = color.map(linear);
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  return [
    0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s,
    0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s,
  ];
}

function fromLab([lightness, a, b]: Color): Color {
  const l = (lightness + 0.3963377774 * a + 0.2158037573 * b) ** 3;
  const m = (lightness - 0.1055613458 * a - 0.0638541728 * b) ** 3;
  const s = (lightness - 0.0894841775 * a - 1.291485548 * b) ** 3;
  const parts: Color = [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ];
  return parts.map((part) => curved(Math.min(1, Math.max(0, part)))) as Color;
}

const byte = (part: number) =>
  Math.round(part * 255)
    .toString(16)
    .padStart(2, '0');
const toHex = (parts: number[]) => `#${parts.map(byte).join('')}`;

let canvas: CanvasRenderingContext2D | null = null;
const colors = new Map<string, Color>();

/** Remembers each colour, since a map asks for the same few in 400 cells. */
function read(color: string): Color {
  let parts = colors.get(color);
  if (!parts) {
    parts = parse(color);
    colors.set(color, parts);
  }
  return parts;
}

/** Lets a canvas read the colour, since it knows all that styles may name. What isn't a colour becomes black. */
function parse(color: string): Color {
  canvas ??= document.createElement('canvas').getContext('2d')!;
  canvas.fillStyle = '#000';
  canvas.fillStyle = color;
  const named = canvas.fillStyle;
  const parts = named.startsWith('#')
    ? [1, 3, 5].map((at) => Number.parseInt(named.slice(at, at + 2), 16))
    : named.match(/[\d.]+/g)!.map(Number);
  return parts.slice(0, 3).map((part) => part / 255) as Color;
}

function shade(color: Color, [darkest, lightest]: readonly [number, number]): string {
  const [lightness, a, b] = toLab(color);
  return toHex(fromLab([Math.min(lightest, Math.max(darkest, lightness)), a, b]));
}

/** The colour with that opacity, from 0 to 1. */
export const tint = (color: string, share: number) => toHex([...read(color), share]);

const known = new Map<string, string>();

/**
 * A colour from a table or a text, for a style attribute: the class "ink" writes in it, readable by day and
 * by night, the class "land" tints the ground with it.
 */
export function ink(color: string): string {
  let style = known.get(color);
  if (!style) {
    const parts = read(color);
    style = `--ink:${shade(parts, readable.day)};--ink-night:${shade(parts, readable.night)};--tint:${tint(color, 0.13)}`;
    known.set(color, style);
  }
  return style;
}
