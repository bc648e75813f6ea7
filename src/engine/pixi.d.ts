/** The package names no types for it, and it exports nothing. */
declare module 'pixi.js/unsafe-eval';
