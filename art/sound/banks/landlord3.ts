/** The bids of the three-player landlord table. */
import { numbered, spoken } from '../recipe.ts';

export default spoken(numbered('ac_3', 1, ['看牌', '闷抓', '抓', '不抓', '倒', '不倒', '拉', '不拉']));
