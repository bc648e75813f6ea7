/** The pictures of the share cards, at the addresses that the settings name unless a build sets others. */
import { builtPicture } from '../builtArt.ts';
import type { Service } from '../service.ts';

const EDITIONS = [298, 205, 299];

const picture = ({ url }: Request) => builtPicture(url.endsWith('/redbag.jpg') ? 'posters/packet' : 'posters/game');

export const service: Service = () => ({
  direct: Object.fromEntries(EDITIONS.map((kind) => [`GET /storage/SHARE/${kind}/`, picture])),
});
