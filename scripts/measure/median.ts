/**
 * Sorts the given array in place and returns its upper middle value.
 */
export const median = (values: number[]) => values.sort((one, other) => one - other)[values.length >> 1];
