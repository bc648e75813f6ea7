/** The built-in faces of players and played people, for lists that know a face by its address only. */
import { builtInFace, FACE_FOLDER } from '../../src/base/pictures/builtInFaces.ts';
import { builtPicture } from '../builtArt.ts';
import { PORTRAITS, portraitOf } from '../people/cast.ts';
import type { Service } from '../service.ts';

export const service: Service = ({ accounts }) => {
  /** From the built sheet, so that a person looks the same in a list as at a table. */
  function portrait({ url }: Request) {
    const { pathname } = new URL(url);
    const person = accounts.byId(Number.parseInt(pathname.slice(PORTRAITS.length), 10));
    if (!person || portraitOf(person.id) !== pathname) return new Response(null, { status: 404 });
    return builtPicture(FACE_FOLDER + builtInFace(person.face, person.gender));
  }

  return { direct: { [`GET ${PORTRAITS}`]: portrait } };
};
