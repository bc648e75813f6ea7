/** The editions by kind. The build reads this too, so it asks for no setting. */
export const editions = {
  298: { name: 'CORVALE', addresses: 2, reports: true },
  205: { name: 'DRUMLOW', addresses: 3, reports: true },
  299: { name: 'ELMSBY', addresses: 3, reports: false },
} as const;

/** Unless a build names another. */
export const DEFAULT_EDITION = 298;
