/** For a scrolling view whose rows are as high as itself: a flick goes on by one, however strong it is. */
export const screenPaging = {
  frame: { pagingEnabled: true, disableIntervalMomentum: true },
  page: undefined,
};
