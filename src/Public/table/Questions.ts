/** What fills the table's panels. A lost line takes the answers along, so what is unanswered is asked again after it. */
import type { WireRecord } from '../../base/codec/index.ts';
import { MDM_GF_FRAME } from '../../base/messages/frame/GlobalFrame.ts';
import type { Component } from '../../engine/index.ts';
import type { TableService } from './service.ts';
import type { TableScene } from './TableScene.ts';

interface Question {
  /** A frame message; its answer has the next number. */
  readonly sub: number;
  readonly request: WireRecord | undefined;
  /** Whether the panel shows what was asked for: an answer may be that to the question before. */
  readonly isShown: () => boolean;
}

export class Questions implements TableService {
  /** The last one of each panel. */
  private readonly unanswered = new Map<Component, Question>();

  constructor(private readonly table: TableScene) {}

  /** `panel` is active while it is open. False if the answer can only come after a re-entry. */
  ask(panel: Component, sub: number, request?: WireRecord, isShown = () => true) {
    const question = { sub, request, isShown };
    this.unanswered.set(panel, question);
    return !this.table.visit.reentry.isCutOff && this.send(question);
  }

  /** Once the panel has the message. */
  heard(sub: number) {
    for (const [panel, question] of this.unanswered)
      if (sub === question.sub + 1 && question.isShown()) this.unanswered.delete(panel);
  }

  /** The room answers nothing before it is asked for the table, which comes right after the arrival. */
  onOwnArrival() {
    this.table.scheduleOnce(this.askAgain);
  }

  private readonly askAgain = () => {
    for (const [panel, question] of this.unanswered)
      if (panel.node.activeInTree) this.send(question);
      else this.unanswered.delete(panel);
  };

  private send({ sub, request }: Question) {
    const { table } = this;
    return request ? table.send_data2(MDM_GF_FRAME, sub, request) : table.send_data(MDM_GF_FRAME, sub);
  }
}
