/** A counter that follows the player's diamonds. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { get_self_diamond } from '../base/global/ownUser.ts';
import { MSG_UPDATE_SELF_DIAMOND } from '../base/vocabulary/index.ts';
import { bind, Component, finder, Label, type NodeProps } from '../engine/index.ts';
import { counter } from './kit/index.ts';

class OwnDiamonds extends Component {
  override onEnable() {
    NotificationCenter.addObserver(MSG_UPDATE_SELF_DIAMOND, this, this.OnDiamondChange);
    // While disabled the counter hears of no change, so it reads the current amount as soon as it
    // is enabled.
    this.OnDiamondChange();
  }

  override onDisable() {
    // Pairs with the observer added in onEnable, so that repeated enabling does not pile up
    // registrations and a disabled counter is not called.
    NotificationCenter.removeObserver(MSG_UPDATE_SELF_DIAMOND, this);
  }

  OnDiamondChange() {
    finder(this.node)('Label', Label).text = get_self_diamond();
  }
}

export const ownDiamonds = (props: NodeProps) => bind(counter('Diamonds', { money: 'diamond', ...props }), OwnDiamonds);
