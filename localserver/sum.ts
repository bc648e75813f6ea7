/**
 * Adds up the amounts; an empty list gives 0.
 */
export const sum = (amounts: readonly number[]) => amounts.reduce((total, amount) => total + amount, 0);
