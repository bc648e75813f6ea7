/** The player's own turn: the buttons, the hints, the test of the selection, and the pass that makes itself. */
import { Component, type Node, randomInt, rgb } from '../engine/index.ts';
import type { ButtonBar } from '../Public/table/ButtonBar.ts';
import { TIMEEVENTID } from './ClockNode107.ts';
import type { GameScene107 } from './GameScene107.ts';
import { obeysStockRule, readSelection } from './logic/answers.ts';
import { SELFLCOAL } from './logic/CardDefine107.ts';
import type { Cards } from './logic/cards.ts';
import { g_GameData107 as data, noPlay } from './logic/GameData107.ts';
import { g_GameLogic107 as rules } from './logic/GameLogic107.ts';
import * as M from './logic/GameMessage107.ts';
import { allowedHints } from './logic/hints.ts';
import { cardsOf } from './logic/plays.ts';

const KEEPS_A_JOKER = '已经没牌摸了，不能留王在手上！';
const YELLOW = rgb(255, 255, 0);

export class OwnTurn extends Component {
  btnNode!: ButtonBar<'pass' | 'hint' | 'out'>;
  /** Says that nothing in the hand can be played. */
  m_noCardBig!: Node;

  private isOpen = false;
  private seconds = 0;
  /** The cards that lie on the table before the server has confirmed them. */
  private sent: Cards | undefined;

  constructor(private readonly table: GameScene107) {
    super();
  }

  begin(seconds: number) {
    this.seconds = seconds;
    this.isOpen = true;
    this.review();
  }

  /** The hand, the stock and the joker rule may also be told in the middle of the turn. */
  review() {
    if (!this.isOpen) return;
    const { toBeat, _handCards: hand } = data;
    if (toBeat) rules.getCanOutCardComb(toBeat, hand, hand.length);
    else rules.getPlayFirstCards(hand, hand.length);
    rules.m_HintComb = allowedHints(rules.m_HintComb, toBeat, hand, data._lessCardsCount, rules.isErCanStead());
    const isStuck = !rules.m_HintComb.length;
    this.ShowActionPanle(true, !toBeat, isStuck);
    this.onTestTouchCards();
    const { m_pClockNode: clock } = this.table;
    const wasStuck = clock._int_id === TIMEEVENTID.Event_auoPass;
    if (isStuck && !wasStuck)
      clock.SetClock(SELFLCOAL, TIMEEVENTID.Event_auoPass, 1 + randomInt(2), () => this.AutoPass());
    if (wasStuck && !isStuck) clock.SetClock(SELFLCOAL, TIMEEVENTID.Event_timeOut, this.seconds);
  }

  /** Somebody's move is made. Gives the player's own cards that were shown ahead of the server's word. */
  end() {
    const { sent } = this;
    this.ShowActionPanle(false);
    this.table.m_pClockNode.KillClock();
    return sent;
  }

  ShowActionPanle(show: boolean, isLead = false, isStuck = false) {
    this.isOpen = show;
    this.sent = undefined;
    this.m_noCardBig.active = show && isStuck;
    if (!show) return this.btnNode.withdraw();
    if (isStuck) this.btnNode.offer('pass');
    else this.btnNode.offer('pass', 'hint', 'out');
    this.btnNode.enable('pass', !isLead);
  }

  /** Prepares the play that the raised cards make, if they may be played. */
  onTestTouchCards() {
    if (!this.isOpen) return;
    const { table } = this;
    const [chosen, wildTwos] = [table.m_pPKuiLayer.getSelectCard(), rules.isErCanStead()];
    const play = readSelection(data.toBeat, chosen, wildTwos);
    const isAllowed = !!play && obeysStockRule(chosen, data._handCards, data._lessCardsCount, wildTwos);
    data._OutCard[table.ownChair] = isAllowed ? play : noPlay();
    this.btnNode.enable('out', isAllowed);
    if (play && !isAllowed) table.m_pTastLayer.ShowMsg(KEEPS_A_JOKER, 3, YELLOW);
  }

  hint() {
    const next = rules.m_HintComb.shift();
    if (!next) return;
    rules.m_HintComb.push(next);
    this.table.m_pPKuiLayer.clearAllCardUpEx();
    this.table.m_pPKuiLayer.setCardsUp(cardsOf(next), true);
  }

  play() {
    const { table } = this;
    const chair = table.ownChair;
    const play = data._OutCard[chair];
    if (!this.isOpen || !play?.out_count) return;
    this.end();
    this.sent = play.out_cards;
    table.m_pPKuiLayer.PlayCardsWithAction(play.out_cards);
    table.tricks.announce(chair);
    table.send_data4(M.CMD_C_OUT_CARDS, new M.CMD_C_PlayOutCard({ chair, ...play }));
  }

  AutoPass() {
    if (!this.isOpen) return;
    this.end();
    this.table.m_pPKuiLayer.clearAllCardUp();
    this.table.send_data4(M.CMD_C_NOT_PLAY, new M.CMD_C_NotPlay({ nChair: this.table.ownChair }));
  }
}
