/** The boxes and overlays of a table scene. */
import type { Finder } from '../../engine/index.ts';
import { DialogLayer, dialogPrefab } from '../dialogs/DialogLayer.ts';
import { overlayMembers, overlays } from '../dialogs/overlays.ts';
import { DissRoomLayer, dissRoomPrefab } from './DissRoomLayer.ts';
import { type TablePlaces, USUAL_PLACES } from './places.ts';

/** The members of a `TableScene` whose tree has `overlays()`. */
export function tableOverlayMembers(at: Finder) {
  const { m_pToastLayer, ...shared } = overlayMembers(at);
  return { ...shared, m_pTastLayer: m_pToastLayer };
}

/** Direct children of a `CardTable`'s root. They are hidden, and lie over every window: the back key asks over any. */
export const cardTableOverlays = (places: Pick<TablePlaces, 'vote'> = USUAL_PLACES) => [
  dissRoomPrefab(places.vote),
  dialogPrefab(),
  overlays(),
];

export const cardTableOverlayMembers = (at: Finder) => ({
  ...tableOverlayMembers(at),
  m_pDialogLayer: at('DialogLayer', DialogLayer),
  m_pDissRoomLayer: at('DissRoomLayer', DissRoomLayer),
});
