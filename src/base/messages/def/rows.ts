// The end that every page of four users shares.
import { text } from '../../codec/index.ts';

/** Four nicknames (Base64 of UTF-8), then four face addresses. */
export const fourFaces = (offset: number) => ({
  nickName0: text(offset, 128),
  nickName1: text(offset + 128, 128),
  nickName2: text(offset + 256, 128),
  nickName3: text(offset + 384, 128),
  faceUrl0: text(offset + 512, 256),
  faceUrl1: text(offset + 768, 256),
  faceUrl2: text(offset + 1024, 256),
  faceUrl3: text(offset + 1280, 256),
});
