/*
 * Two tests hold the project's styles and scripts against the browser compatibility data and fail
 * with a list of what the oldest supported Chromium lacks. The first parses each stylesheet and
 * hands its nodes to findYoungStyles; the second has the TypeScript checker resolve the names in
 * each script under src, then searches the templates by pattern. Both rest on isYoung, which
 * judges one entry of the data. A feature without an entry passes, so an empty result says only
 * that nothing known is too young.
 */
import { readdirSync, readFileSync } from 'node:fs';
import known, { type Identifier } from '@mdn/browser-compat-data/forLegacyNode';
import { type ChildNode, parse } from 'postcss';
import { type Node, SyntaxKind } from 'typescript/ast';
import { API, type Symbol as Name } from 'typescript/sync';
import { expect, test } from 'vitest';
import { oldestChromium } from '../scripts/oldest.mjs';

const { css, html } = known;
const api = known.api as Record<string, Record<string, Identifier>>;
const advice = `too young for Chromium ${oldestChromium}; "Old phones" in the README tells what to write instead`;

/** Whether it came after the oldest browser. Some came under a prefix before, which the build adds. */
function isYoung(feature?: Identifier): boolean {
  // Support is one statement or a list of them, so both become a list. One usable statement makes
  // the feature old; one without a version or behind a flag isn't usable. `≤37` is read as 37.
  const support = feature?.__compat?.support.chrome_android;
  if (!support) return false;
  return [support].flat().every(({ version_added: version, flags }) => {
    return !version || flags || Number.parseInt(version.replace('≤', ''), 10) > oldestChromium;
  });
}

/** iPhones have no other browser than Safari. */
function isMissingInSafari(feature?: Identifier): boolean {
  // Without data the list holds a single undefined, which fails the test, so an unknown feature
  // isn't reported as missing.
  const support = feature?.__compat?.support.safari_ios;
  return [support].flat().every((entry) => entry && (!entry.version_added || entry.flags));
}

/** The page is plainer without them, and nothing is lost. */
const niceties = ['scrollbar-gutter', 'scrollbar-width', 'text-wrap'];

/** The functions that values may call: colours, lengths, shapes. */
const functions = new Map<string, Identifier>();
/**
 * Nested names land in the same map as their parents; a later one replaces an earlier one of the
 * same name.
 */
function collect(features: Identifier): void {
  for (const name of Object.keys(features).filter((key) => key !== '__compat')) {
    functions.set(name, features[name]);
    collect(features[name]);
  }
}
collect(css.types);

const { length, color } = css.types;
/** What is written in many ways, with one of them for all. */
const families: [RegExp, string, Identifier][] = [
  [/\d[dls]v(h|w|i|b|min|max)\b/, 'dvh and its like', length.viewport_percentage_units_dynamic],
  [/\dcq(h|w|i|b|min|max)\b/, 'cqw and its like', length.container_query_length_units],
  [/\(from\s/, 'colours made from others', color.rgb.relative_syntax],
  [/\blinear\(/, 'linear()', css.types['easing-function']['linear-function']],
];

/** What a value uses that is too young. */
function findYoungValues(text: string, property?: Identifier): string[] {
  // Addresses, quoted text and names of custom properties go first, because their words could pass
  // for keywords, functions or units.
  const value = text.replace(/url\([^)]*\)|"[^"]*"|--[\w-]+/g, '');
  // `calc(12px + 1em)` gives the function calc and the units px and em. Keywords are looked up
  // under the property, so they find nothing when none is given, as for the templates in scripts.
  return [
    ...(value.match(/[a-z][a-z-]+/g) ?? []).filter((word) => isYoung(property?.[word])),
    ...(value.match(/[a-z][a-z-]+(?=\()/g) ?? []).filter((name) => isYoung(functions.get(name))),
    ...(value.match(/(?<=\d)[a-z]+/g) ?? []).filter((unit) => isYoung(length[unit])),
    ...families.filter(([look, , feature]) => look.test(value) && isYoung(feature)).map(([, name]) => name),
  ];
}

function findYoungStyles(node: ChildNode): string[] {
  if (node.type === 'decl') {
    const property = css.properties[node.prop];
    if (niceties.includes(node.prop)) return [];
    // A young property is reported alone; its value matters only when the property itself is old
    // enough.
    return isYoung(property) ? [node.prop] : findYoungValues(node.value, property);
  }
  if (node.type === 'rule') {
    const names = node.selector.match(/(?<=:)[a-z][a-z-]+/g) ?? [];
    const young = names.filter((name) => isYoung(css.selectors[name])).map((name) => `:${name}`);
    // The choice in `:nth-child(2 of .open)` has an entry of its own, so an old nth-child doesn't
    // vouch for it.
    const isChoice = /:nth-[a-z-]+\([^)]* of /.test(node.selector);
    return isChoice && isYoung(css.selectors['nth-child'].of_syntax)
      ? [...young, ':nth-child(… of …)']
      : young;
  }
  if (node.type === 'atrule') {
    const rule = css['at-rules'][node.name];
    const words = node.params.match(/[a-z][a-z-]+/g) ?? [];
    return [...(isYoung(rule) ? [`@${node.name}`] : []), ...words.filter((word) => isYoung(rule?.[word]))];
  }
  return [];
}

test('styles use nothing that old phones lack', () => {
  const folder = 'src/page/styles';
  const young: string[] = [];
  for (const file of readdirSync(folder)) {
    parse(readFileSync(`${folder}/${file}`, 'utf8')).walk((node) => {
      const names = findYoungStyles(node);
      if (names.length) young.push(`${file}:${node.source?.start?.line} ${names.join()}`);
    });
  }
  expect(young, advice).toEqual([]);
});

/** What the page offers by that name. */
function findFeature(name: string, owner?: string): Identifier | undefined {
  if (!owner) return api[name] ?? api.Window[name];
  // Style properties are listed by their CSS names: backgroundColor becomes background-color.
  const style = owner.startsWith('CSSStyle') && css.properties[name.replace(/[A-Z]/g, '-$&').toLowerCase()];
  if (style) return style;
  const own = api[owner]?.[name] ?? api[owner]?.[`${name}_static`];
  if (own) return own;
  // The types keep shared members apart, and give static ones no owner's name.
  const member = owner === '__type' ? `${name}_static` : name;
  const features = Object.values(api).flatMap((home) => home[member] ?? []);
  // The right interface isn't known here, so an old feature of that name is preferred; a young one
  // is returned only if there is no other.
  return features.find((feature) => !isYoung(feature)) ?? features[0];
}

/** Every name that a file uses, and the texts in which its templates may hold styles. */
function readFile(file: Node) {
  const names: Node[] = [];
  const texts: string[] = [];
  const visit = (node: Node): void => {
    if (node.kind === SyntaxKind.Identifier) names.push(node);
    else if ('text' in node) texts.push(String(node.text));
    node.forEachChild(visit);
  };
  // Starts at the children because the file node has a text of its own, the whole source, which
  // would end up in texts.
  file.forEachChild(visit);
  return { names, texts };
}

/** What a file's templates use: styles, attributes, and the events that they and their listeners await. */
function findYoungMarkup(source: string): string[] {
  const styles = [...source.matchAll(/ style="([^"]*)"/g)].map(([, style]) =>
    style.replace(/\$\{[^}]*\}/g, ''),
  );
  const attributes = source.match(/(?<=<[a-z]+ ([^<>]* )?)[a-z]+(?=[ =>])/g) ?? [];
  // The data lists click as click_event. If Event itself has no such entry, findFeature goes
  // through the other interfaces.
  const events = source.match(/(?<=[ \n]@|addEventListener\(\s*')[a-z]+(?=[='])/g) ?? [];
  return [
    ...styles.flatMap((style) => parse(style).nodes.flatMap(findYoungStyles)),
    ...attributes.filter((name) => isYoung(html.global_attributes[name])),
    ...events.filter((name) => isYoung(findFeature(`${name}_event`, 'Event'))),
  ];
}

// The language itself is kept in bounds by `lib` and `target` of tsconfig.json.
test('scripts use nothing that old phones lack', () => {
  const folder = `${process.cwd()}/src/`;
  // Every word in that file exempts the DOM name spelt like it, whether declared there or merely
  // mentioned.
  const standIns = new Set(readFileSync('src/page/standIns.ts', 'utf8').match(/\w+/g));
  const compiler = new API({ cwd: process.cwd() });
  const [{ program, checker }] = compiler
    .createSnapshot({ openProjects: [`${process.cwd()}/tsconfig.json`] })
    .getProjects();
  const isOffered = (symbol?: Name): symbol is Name =>
    Boolean(symbol?.declarations.some(({ path }) => path.includes('/lib.dom.')));
  const young = program
    .getSourceFileNames()
    .filter((path) => path.startsWith(folder))
    .flatMap((path) => {
      const file = program.getSourceFile(path)!;
      const { names, texts } = readFile(file);
      const features = checker
        .getSymbolAtLocation(names)
        .filter(isOffered)
        .filter(({ name }) => !standIns.has(name))
        .filter((symbol) => {
          const feature = findFeature(symbol.name, symbol.getParent()?.name);
          return isYoung(feature) || isMissingInSafari(feature);
        });
      const values = /\/src\/(.*\/views|page)\//.test(path)
        ? texts.flatMap((text) => findYoungValues(text))
        : [];
      const found = [...features.map(({ name }) => name), ...values, ...findYoungMarkup(file.text)];
      return found.length ? [`${path.slice(folder.length)} ${found.join()}`] : [];
    });
  // Closed before the comparison, since a failing expect throws and would leave it open.
  compiler.close();
  expect(young, advice).toEqual([]);
}, 60_000);
