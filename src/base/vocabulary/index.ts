// The words that the whole client shares: event names, markers, item ids, prices and picture paths.

export * from '../events/NotifyData.ts';
export * from '../events/names.ts';
export * from './contest.ts';
export * from './items.ts';
export * from './looks.ts';
export * from './markers.ts';
export * from './pictures.ts';
export * from './prices.ts';
export * from './props.ts';
