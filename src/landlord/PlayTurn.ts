/** The tricks: shows each play and pass, and offers the player's turn. Its timers end with their cause or the hand. */
import { state } from '../base/global/state.ts';
import { INVALID_CHAIR } from '../base/messages/def/GlobalDef.ts';
import { Component } from '../engine/index.ts';
import { playNoise } from '../Public/cards/noises.ts';
import { AudioUtils } from './AudioUtils.ts';
import type { LandlordScene } from './LandlordScene.ts';
import { type Cards, getCardSize } from './logic/cards.ts';
import * as M from './logic/messages.ts';
import { Audio_Type, CARD_TYPE, MAX_HAND_CARD } from './logic/vocabulary.ts';

const LOWER_SECONDS = 0.15;
const LAST_PLAY_SECONDS = 1.1;
const AUTO_PASS_SECONDS = 1.23;
/** How long the last pass of a trick stays in view. */
const PASS_MARK_SECONDS = 0.6;

export type Move = 'pass' | 'hint' | 'out';

export const backs = (count: number) => new Array<number>(Math.min(count, MAX_HAND_CARD)).fill(0);

export class PlayTurn<Table extends LandlordScene = LandlordScene> extends Component {
  /** The chair that the last clock message named. */
  NowWCurrentUserid = INVALID_CHAIR;

  constructor(protected readonly table: Table) {
    super();
  }

  // The player's own moves. Their buttons stay until the server announces them.

  play() {
    const cards = this.table.cardMgr.getSelectCard();
    this.table.send_data4(M.SUB_C_OUT_CART, new M.CMD_C_OutCard({ bCardCount: cards.length, bCardData: cards }));
  }

  pass() {
    this.unschedule(this.OnBtnPassCardClick);
    this.table.send_data3(M.SUB_C_PASS_CARD);
  }

  hint() {
    const hint = this.table.hints.getNextHint();
    if (!hint) return this.pass();
    this.table.cardMgr.clearAllCardUp();
    this.table.cardMgr.setCardsUp(hint.cards, true);
  }

  /** Judges the raised cards for the play button. Those that make no play are cut down, once, to a line among them. */
  seleceCard() {
    const { cardMgr, gameLogic, gameData, buttons } = this.table;
    const raised = cardMgr.getSelectCard();
    if (!raised.length) cardMgr.canJumpLine = false;
    const line = !cardMgr.canJumpLine && !gameLogic.playOf(raised) && this.longestLineIn(raised);
    if (!line) return buttons.enable('out', gameLogic.canPlay(raised, gameData.preCombo));
    cardMgr.clearAllCardUpEx();
    cardMgr.setCardsUp(line.cards, true);
    cardMgr.canJumpLine = true;
  }

  /** Pair straights go first; of equally long lines, the lowest. */
  private longestLineIn(cards: Cards) {
    const { gameLogic } = this.table;
    const pairs = gameLogic.getAllHintDoubleLine([...cards]);
    const lines = pairs.length ? pairs : gameLogic.getAllHintOneLine([...cards]);
    return lines.toSorted((a, b) => b.cards.length - a.cards.length).at(0);
  }

  // What the server announces

  OnSubOutCard({ wOutCardUser: player, wCurrentUser: next, bCardData }: M.CMD_S_OutCard) {
    const { table } = this;
    const cards = bCardData.filter(Boolean);
    table.removeClock();
    if (!table.gameData.preCombo) this.hidePasses();
    this.setLastPlay(cards);
    if (table.isOwnChair(player)) {
      this.endOwnTurn();
      this.shed(cards);
    }
    this.showPlay(player, cards);
    if (next !== INVALID_CHAIR) return this.passTurnTo(next);
    this.scheduleOnce(() => this.clearPlace(table.switch_to_view_id(next)), LAST_PLAY_SECONDS);
  }

  OnSubPassCard({ wPassUser: passer, wCurrentUser: next, bNewTurn }: M.CMD_S_PassCard) {
    const { table } = this;
    const [seat, user] = [table.seatOf(passer), table.get_user_data(passer)];
    table.removeClock();
    if (table.isOwnChair(passer)) this.endOwnTurn();
    if (seat) this.clearPlace(seat.view);
    seat?.say('BuChu');
    if (user) AudioUtils.playEffect(Audio_Type.Audio_Pass, 0, user.cbGender);
    if (bNewTurn) {
      this.setLastPlay([]);
      this.scheduleOnce(this.hidePasses, PASS_MARK_SECONDS);
    }
    this.passTurnTo(next);
  }

  /** Who has just come may hear it before the table's state. After a hand it comes too late. */
  OnSubGameClock({ nChair, nSec }: M.CMD_S_Clock) {
    const { table } = this;
    const seat = table.seatOf(nChair);
    const isLate = table.get_game_status() === M.GS_WK_FREE && table.hands.isSpent;
    if (isLate || !seat) return;
    const face = table.clockFaces[seat.view];
    this.NowWCurrentUserid = nChair;
    seat.hidePass();
    table.setClockDress(nChair, face.node);
    table.clock.count({ seconds: nSec, faces: [face], isOwn: table.mayAct(nChair) });
  }

  OnSubHandCount({ bHandCardCount }: { bHandCardCount: number[] }) {
    const { cardMgr, client, isWatching } = this.table;
    for (const [chair, count] of bHandCardCount.entries()) this.table.seatOf(chair)?.showCardsLeft(count);
    // A play says which cards go, and so takes none out of a hand that lies face down.
    if (isWatching && !cardMgr.gethanddata().some(Boolean))
      cardMgr.setSelfHandCards(backs(bHandCardCount[client.GetMyChair()] ?? 0));
  }

  /** Another player's leaves the own turn as it is. */
  OnSubTuoGuan({ bTuoGuan, currentUser, gameStatus }: M.Trusteeship) {
    const { client, isWatching } = this.table;
    const wasTrusted = client.m_bIsTuoGuan;
    client.m_bTuoGuan = bTuoGuan;
    if (isWatching) return;
    client.m_bIsTuoGuan = !!bTuoGuan[client.GetMyChair()];
    if (client.m_bIsTuoGuan && !wasTrusted) this.endOwnTurn();
    if (!client.m_bIsTuoGuan && wasTrusted) this.takeBack(currentUser, gameStatus);
  }

  OnSubLookData({ bCardData, bCardCount, bAllow }: M.CMD_S_LookOnData) {
    const { table } = this;
    table.cardMgr.setSelfHandCards(bAllow ? bCardData.slice(0, bCardCount) : backs(bCardCount));
    if (bAllow || table.isPlaying()) table.m_applyLookBtn.node.active = !bAllow;
  }

  // The course of a trick

  takeHand(cards: number[]) {
    this.table.client.m_bHandCard[M.SELFVIEWSEAT] = cards;
    this.table.cardMgr.setSelfHandCards(cards);
  }

  /** No cards: a new trick is led. */
  setLastPlay(cards: number[]) {
    this.table.client.m_bOutCard = cards;
    this.table.client.m_bIsNewTrunOutCard = cards.length ? 0 : 1;
    this.table.gameData.preCombo = this.table.gameLogic.cardsToCombo(cards);
    this.table.hints.clear();
  }

  passTurnTo(chair: number) {
    const seat = this.table.seatOf(chair);
    if (seat) this.clearPlace(seat.view);
    if (this.table.mayAct(chair)) this.offerTurn();
    else this.guardHand();
  }

  /** The hand is grey while the player has no choice, and takes touches only during play. */
  guardHand() {
    const { table } = this;
    const isTrusted = table.client.m_bIsTuoGuan && !table.isWatching && !state._bool_replay;
    const isLocked = isTrusted || table.gameData.isStuck;
    table.m_pBtnTuo.active = isTrusted;
    table.cardMgr.setGray(isLocked);
    table.cardMgr.setSelfHandCardCanTouch(!isLocked && table.isPlaying() && !table.isWatching);
  }

  /** At the end of a hand, and before one is restored. */
  stop() {
    this.unscheduleAll();
    this.endOwnTurn();
  }

  /** Cards that were raised while waiting stay up, and are judged against the play to beat. */
  protected offerTurn() {
    const { buttons, cardMgr, gameLogic, gameData } = this.table;
    const leads = !!this.table.client.m_bIsNewTrunOutCard;
    this.table.hints.init(
      leads ? [] : gameLogic.playableHints(cardMgr.gethanddata().filter(Boolean), gameData.preCombo),
    );
    buttons.offer('pass', 'hint', 'out');
    buttons.enable('pass', !leads);
    buttons.enable('hint', !leads);
    this.showStuck(!leads && !this.table.hints.combos.length);
    this.guardHand();
    // A locked hand cannot be cut down to a line.
    cardMgr.canJumpLine = gameData.isStuck;
    this.seleceCard();
    if (gameData.isStuck) this.scheduleOnce(this.onShowNocard_ClearCard, LOWER_SECONDS);
    if (!leads && this.isHopeless()) this.scheduleOnce(this.OnBtnPassCardClick, AUTO_PASS_SECONDS);
  }

  /** Everybody can see that the player has to pass, so passing at once gives nothing away. */
  private isHopeless() {
    const isLastCard = this.table.cardMgr.handCardsData.length === 1;
    const isRocket = this.table.gameData.preCombo?.type === CARD_TYPE.CT_MISSILE_CARD;
    return isRocket || (isLastCard && this.table.client.m_bOutCard.length > 1);
  }

  private OnBtnPassCardClick() {
    if (!this.table.isOwnChair(this.NowWCurrentUserid)) return;
    this.endOwnTurn();
    this.pass();
  }

  private onShowNocard_ClearCard() {
    this.table.cardMgr.lowerAll(0);
  }

  /** The player's own trusteeship has ended in the turn of that chair. */
  protected takeBack(chair: number, step: number) {
    if (this.table.isOwnChair(chair) && step === M.SUB_S_GAME_START) this.offerTurn();
    else this.guardHand();
  }

  protected endOwnTurn() {
    const { buttons, cardMgr } = this.table;
    this.unschedule(this.OnBtnPassCardClick);
    this.unschedule(this.onShowNocard_ClearCard);
    buttons.withdraw();
    cardMgr.lowerAll(0);
    this.showStuck(false);
    this.guardHand();
  }

  private showStuck(isStuck: boolean) {
    this.table.gameData.isStuck = this.table.m_noCardBig.active = isStuck;
  }

  /** A replay is told the hand after every play, and must not deal it again each time. */
  protected showOpenHand(cards: Cards, count: number, isWhole: boolean) {
    const { cardMgr } = this.table;
    cardMgr.setSelfHandCards(cards, count, isWhole && !(state._bool_replay && cardMgr.gethanddata().length));
  }

  /** Takes a play out of the player's own hand. */
  protected shed(cards: Cards) {
    const { cardMgr } = this.table;
    cardMgr.setSelfHandCards(cardMgr.gethanddata().filter((card) => !cards.includes(card)));
  }

  private showPlay(chair: number, cards: Cards) {
    const { table } = this;
    const [seat, user, play] = [table.seatOf(chair), table.get_user_data(chair), table.gameData.preCombo];
    if (!seat) return;
    table.cardMgr.showOutCard(seat.view, true, cards);
    table.cardMgr.outCardNode[seat.view].land();
    playNoise('card');
    if (!play) return;
    table.effects.play(seat.view, play.type);
    if (user) AudioUtils.playEffect(Audio_Type.Audio_Card, play.type, user.cbGender, getCardSize(play.key_card));
  }

  /** Those of a trick that is over: the next one may go by a player before they speak again. */
  private hidePasses() {
    this.unschedule(this.hidePasses);
    for (const seat of this.table.marks) seat.hidePass();
  }

  /** Takes away a seat's last play or pass. */
  private clearPlace(view: number) {
    this.table.marks[view]?.hidePass();
    this.table.cardMgr.outCardNode[view]?.clear();
  }
}
