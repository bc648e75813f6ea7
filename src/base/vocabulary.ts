// The words that the whole client shares: event names, markers, item ids, prices and picture paths.
export * from './vocabulary/events.ts';
export * from './vocabulary/items.ts';
export * from './vocabulary/looks.ts';
export * from './vocabulary/markers.ts';
export * from './vocabulary/NotifyData.ts';
export * from './vocabulary/pictures.ts';
export * from './vocabulary/prices.ts';
