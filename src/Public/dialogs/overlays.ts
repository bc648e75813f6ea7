/** What every scene carries above all else: busy overlay, message box and toast. */
import type { Finder } from '../../engine/index.ts';
import { elsewherePrefab } from './ElsewhereBox.ts';
import { LoadingLayer, loadingPrefab } from './LoadingLayer.ts';
import { TipNode, tipPrefab } from './TipScript.ts';
import { ToastLayer, toastPrefab } from './ToastLayer.ts';

/** Direct children of the scene's root. They are hidden, and bring their drawing orders 99 to 102. */
export const overlays = () => [loadingPrefab(), tipPrefab(), toastPrefab(), elsewherePrefab()];

/** The members for `bind`. A time-out of the overlay is told in the box. */
export function overlayMembers(at: Finder) {
  const members = {
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
    m_pToastLayer: at('ToastLayer', ToastLayer),
  };
  members.m_pLoadingLayer.setParentCom(members);
  return members;
}
