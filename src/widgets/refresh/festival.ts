const first = new Date(2021, 0, 20);
const end = new Date(2021, 1, 20);

/** The weeks round the Spring Festival in which lists refresh under its banner. */
export function isFestival(time: Date): boolean {
  return time > first && time < end;
}
