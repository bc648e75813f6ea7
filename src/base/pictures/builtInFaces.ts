/** The names of the faces that come with the application. */

/** It holds the head frames too. */
export const FACE_FOLDER = 'textures/lobby/userinfo/';

/** Face 0 stands for the default of the gender. */
export function builtInFace(faceId: number, sex = 1) {
  const number = faceId || (sex === 0 ? 2 : 1);
  return `user2_${String(number).padStart(2, '0')}`;
}

export const DEFAULT_FACE = builtInFace(0);
