/** Who listens to the gate's JSON commands. */
import { Component } from '../../engine/component.ts';
import type { JsonObject } from '../text/json.ts';

export abstract class IWSCallBack extends Component {
  /**
   * `inner` is the object under the key `userdata` or `notice`, for those two commands only. False says that the message
   * came unasked, or is only a part: whoever has asked under this command still waits.
   */
  abstract OnWSMessage(cmd: string, message: JsonObject, inner?: JsonObject): unknown;
}

export type GateListener = Pick<IWSCallBack, 'OnWSMessage'>;
