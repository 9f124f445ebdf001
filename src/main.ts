import { html, render } from 'lit-html';

render(html`<main><h1>荒野行旅</h1></main>`, document.getElementById('app')!);
