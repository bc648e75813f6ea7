/** The boxes and overlays of a table scene. */
import type { Finder } from '../../engine/index.ts';
import { DialogLayer, dialogPrefab } from '../dialogs/DialogLayer.ts';
import { overlayMembers, overlays } from '../dialogs/overlays.ts';
import { DissRoomLayer, dissRoomPrefab } from './DissRoomLayer.ts';

/** The members of a `TableScene` whose tree has `overlays()`. */
export function tableOverlayMembers(at: Finder) {
  const { m_pToastLayer, ...shared } = overlayMembers(at);
  return { ...shared, m_pTastLayer: m_pToastLayer };
}

/** Direct children of a `CardTable`'s root. They are hidden, and bring their drawing orders, 97 to 101. */
export const cardTableOverlays = () => [dissRoomPrefab(), dialogPrefab(), overlays()];

export const cardTableOverlayMembers = (at: Finder) => ({
  ...tableOverlayMembers(at),
  m_pDialogLayer: at('DialogLayer', DialogLayer),
  m_pDissRoomLayer: at('DissRoomLayer', DissRoomLayer),
});
