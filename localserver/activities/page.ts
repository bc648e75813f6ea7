/** An activity's page: it greets the player by what it was given, and has a button for each way back into the game. */
import { escaped, htmlPage } from '../html.ts';

/** By action word. The game knows all but the last. */
const ACTIONS = {
  pay: '逛逛商城',
  exchange: '兑换奖品',
  gozhuangban: '换身装扮',
  promote: '推广有奖',
  openroom: '开好友房',
  redbag: '发个红包',
  gashapon: '玩扭蛋机',
  share: '分享活动',
  close: '关闭页面',
  fireworks: '尚未开放',
};

/** What the player reads of the values in the address. */
const SHOWN = { nickname: '玩家', numid: '编号', gift: '礼券' };

const STYLE = `
main { width: min(860px, 94vw) }
dl { grid-template-columns: repeat(3, auto); grid-template-rows: auto auto; grid-auto-flow: column; gap: 0 20px }
dl:empty { display: none }
dd, dd:last-child { text-align: center; font-size: 20px; color: inherit }
nav { display: grid; grid-template-columns: repeat(auto-fit, minmax(140px, 1fr)); gap: 20px 14px }
button { font-size: 20px }`;

/** A browser hands the address to the game as a message; a native web view catches the navigation. */
const SCRIPT = `
for (const button of document.querySelectorAll('button'))
  button.onclick = () => {
    const address = 'ccjs://' + button.value;
    if (parent === window) location.href = address;
    else parent.postMessage(address, '*');
  };`;

export function activityPage(title: string, given = new URLSearchParams()) {
  const values = Object.entries(SHOWN).map(([name, caption]) => {
    const value = given.get(name);
    const shown = name === 'nickname' && value ? Buffer.from(value, 'base64').toString() : value;
    return shown === null ? '' : `<dt>${caption}</dt><dd>${escaped(shown)}</dd>`;
  });
  const buttons = Object.entries(ACTIONS).map(([word, text]) => `<button value="${word}">${text}</button>`);
  const content = `<dl>${values.join('')}</dl><nav>${buttons.join('')}</nav><script>${SCRIPT}</script>`;
  return htmlPage({ title, notice: '本地试玩活动，奖品只在游戏里使用', content, style: STYLE });
}
