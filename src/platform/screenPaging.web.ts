/** The library's own paging lets a strong flick pass several rows. */
export const screenPaging = {
  frame: { style: { scrollSnapType: 'y mandatory' } as object },
  page: { scrollSnapAlign: 'start', scrollSnapStop: 'always' } as object,
};
