/** What a bot of the local server answers to a voice message. */
import { spoken } from '../recipe.ts';

export default spoken({ reply_0: '听到了，听到了', reply_1: '要得，晓得了', reply_2: '你声音还多好听的' });
