/** Routes whose screens aren't built yet. Controls that lead nowhere else stay hidden until they are. */
export const comingRoutes = new Set<string>();
