/** An empty place for a registration form, which no scene has: an account is made at the first logon. */
import { Component } from '../engine/index.ts';

export class AccountRegisterLayer extends Component {
  static override id = 'AccountRegisterLayer';
}
