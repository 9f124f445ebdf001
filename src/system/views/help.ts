/*
 * Two help windows: a list of common questions that unfold on a tap, and a keyword search through
 * the codex laid out like a chat. The question list reads its open rows from the shared set
 * unfolded. In the search, typing fills the module variable text, send passes it to askAi, and the
 * window draws whatever answers then holds, each with its hits by name and by content.
 */
import { html } from 'lit-html';
import { type CodexEntry, openCybernetFromAnswer } from '../../codex/codex';
import { entryName } from '../../codex/views/links';
import { longList } from '../../page/lists';
import { bringIntoView, button, entry, search, show } from '../../page/parts';
import type { View } from '../../page/view';
import { answers, askAi, commonQuestions, unfolded } from '../help';

/**
 * The set holds the question objects themselves, so a row stays open or shut by identity and not
 * by its place in the list.
 */
function pair(one: (typeof commonQuestions)[number], place: number) {
  const isOpen = unfolded.has(one);
  const fold = () => {
    // Set.delete returns true if the question was in the set, so this one line folds an open
    // question and unfolds a closed one.
    if (!unfolded.delete(one)) unfolded.add(one);
    // place counts from 0 but nth-child from 1: the first question, place 0, is
    // .ask-box:nth-child(1).
    bringIntoView(`.ask-box:nth-child(${place + 1})`);
  };
  return html`<div class="ask-box">
    <button type="button" class="ask" aria-expanded=${isOpen} @click=${fold}>${one.question}</button>
    <p class="answer" ?hidden=${!isOpen}>${show(one.answer)}</p>
  </div>`;
}

/** Common questions; a tap unfolds the answer. */
export const questions: View = {
  name: 'ask-win',
  kind: 'window',
  title: '常见问题',
  draw: () => html`<p class="hint-text">点击问题即可展开查看答案，再次点击问题即可收起答案</p>
    <div class="list ask-list">${commonQuestions.map(pair)}</div>`,
};

/**
 * Kept outside the view, so a half-typed word outlives a redraw and the closing of the window.
 */
let text = '';

function send(): void {
  // The field is emptied only if askAi accepts the word; otherwise the text stays for the player
  // to correct.
  if (askAi(text)) text = '';
}

const foundEntry = (one: CodexEntry) =>
  entry(html`图鉴/${one.type}/${entryName(one.name)}`, () => openCybernetFromAnswer(one), {
    name: 'ai-show-cy',
  });

/**
 * The key tells the long lists in the same window apart, so it must differ for each list.
 */
const entries = (found: CodexEntry[], key: string) =>
  found.length
    ? html`<div class="list">${longList('ai-ask-win', found, foundEntry, { key })}</div>`
    : html`<p>未找到相关条目</p>`;

/**
 * Numbers the lists from the oldest answer, so that an answer keeps its keys as newer ones are put
 * in front. With 3 answers the newest has 3 - 0 = 3; after a fourth it sits at place 1 and still
 * has 4 - 1 = 3.
 */
const answer = (
  { asked, nameHas, contentHas }: (typeof answers)[number],
  place: number,
) => html`<div class="ai-say">
    <p>-----在所有图鉴中找到的包含[${asked}]的条目-----</p>
    ${entries(nameHas, `${answers.length - place}图鉴`)}
    <p>-----在[图鉴-说明]的内容中包含[${asked}]的条目-----</p>
    ${entries(contentHas, `${answers.length - place}说明`)}
  </div>
  <p class="player-say">${asked}</p>`;

const less = html`<b class="red">越少越好</b>`;

/** Looks a word up in the codex; the newest answer comes first. */
export const keywordSearch: View = {
  name: 'ai-ask-win',
  kind: 'window',
  title: '关键字搜索',
  draw: () => html`<div class="ai-chat-box">
    ${answers.map(answer)}
    <p class="ai-say">欢迎使用关键字搜索功能，使用时请注意：输入的文字${less}！例如你想找“怎么修复耐久”相关内容，你只输入“耐久”就行了，这样是可以找到的。但是如果你输入“修复耐久”，就反而找不到了。再次强调，字${less}！</p>
  </div>`,
  // A form lets the Enter key send too. Without preventDefault the browser would submit it and
  // load the page anew.
  foot: () => html`<form
    class="tools"
    @submit=${(event: Event) => {
      event.preventDefault();
      send();
    }}
  >
    ${search(
      text,
      (typed) => {
        text = typed;
      },
      '请输入关键字...',
    )}${button('发送', send, { kind: 'main' })}
  </form>`,
};
