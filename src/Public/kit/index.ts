/** The builders that give screens their look. Like the engine's, each takes a name, props and children. */
export * from './buttons.ts';
export * from './choices.ts';
export * from './corner.ts';
export * from './dialog.ts';
export * from './emptyNote.ts';
export * from './fades.ts';
export * from './field.ts';
export * from './pageBar.ts';
export * from './palette.ts';
export * from './people.ts';
export * from './scenery.ts';
export * from './surfaces.ts';
export * from './tally.ts';
export * from './words.ts';
