/** A contestant as the charm contest's screens keep them. */
import { withHttps } from '../../base/pictures/pictureLoader.ts';

export class struct_user_data {
  m_NumId = 0;
  /** Base64 of the nickname. */
  m_nStrName = '';
  /** Months of membership. */
  m_nVip = 0;
  m_nRank = 0;
  m_nCharm = 0;
  m_nOnline = 0;
  m_nFrameItemId = 0;
  m_nFaceUrl = '';
}

/** What the messages have in common. They spell name and face in two ways. */
export type SentUser = Record<'userId' | 'memberOrder', number> &
  Partial<Record<'charm' | 'rank' | 'online' | 'frameItemId', number>> &
  ({ nickName: string; faceUrl: string } | { nickname: string; faceurl: string });

export function charmUser(sent: SentUser): struct_user_data {
  const [name, face] = 'nickName' in sent ? [sent.nickName, sent.faceUrl] : [sent.nickname, sent.faceurl];
  return {
    m_NumId: sent.userId,
    m_nStrName: name,
    m_nVip: sent.memberOrder,
    m_nRank: sent.rank ?? 0,
    m_nCharm: sent.charm ?? 0,
    m_nOnline: sent.online ?? 0,
    m_nFrameItemId: sent.frameItemId ?? 0,
    m_nFaceUrl: withHttps(face),
  };
}
