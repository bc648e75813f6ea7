/** The place for a registration form. It has none: an account is made at the first logon by phone, chat or as a guest. */
import { Component } from '../engine/index.ts';

export class AccountRegisterLayer extends Component {
  static override id = 'AccountRegisterLayer';
}
