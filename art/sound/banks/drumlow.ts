/** The phrases of the Drumlow edition's landlord table. */
import { quickChat } from '../../../src/base/vocabulary/quickChat.ts';
import { numbered, spoken } from '../recipe.ts';

export default spoken(numbered('talk', 0, quickChat.drumlowLandlord));
