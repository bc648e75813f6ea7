/** What every table scene stands on. */
export * from './CardTable.ts';
export * from './places.ts';
export * from './props.ts';
export * from './room.ts';
export * from './service.ts';
export * from './TableScene.ts';
export * from './TableWindows.ts';
export * from './tableOverlays.ts';
export * from './traits.ts';
