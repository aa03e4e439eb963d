/** Dates in China, where it is eight hours later than UTC all year. Times are in Unix seconds. */

const ahead = 8 * 3600;

/** Returns the number of the day. It changes at midnight in China. */
export const dayInChina = (time: number): number => Math.floor((time + ahead) / 86400);

/** Returns the month, from 1 to 12. */
export const monthInChina = (time: number): number => new Date((time + ahead) * 1000).getUTCMonth() + 1;
