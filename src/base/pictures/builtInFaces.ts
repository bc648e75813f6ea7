/** The names of the faces that come with the application. */

/** It holds the head frames too. */
export const FACE_FOLDER = 'textures/lobby/userinfo/';

/** Face 0 stands for the default of the gender. */
export const faceNumber = (faceId: number, sex: number) => faceId || (sex === 0 ? 2 : 1);

export const builtInFace = (faceId: number, sex = 1) => `user2_${String(faceNumber(faceId, sex)).padStart(2, '0')}`;

export const DEFAULT_FACE = builtInFace(0);
