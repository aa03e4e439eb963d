/** Milliseconds. */
export const wait = (time: number) => new Promise<void>((resolve) => void setTimeout(resolve, time));
