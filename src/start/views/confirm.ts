import { html } from 'lit-html';
import { button } from '../../page/parts';

/** Goes on with what was chosen. The button keeps its name, but asks nobody to choose who has. */
export const confirmChoice = (request: string, isChosen: boolean, goOn: () => void) =>
  button(html`<span>确认<span class=${isChosen ? 'heeded' : ''}>(${request})</span></span>`, goOn, {
    kind: 'main',
    disabled: !isChosen,
  });
