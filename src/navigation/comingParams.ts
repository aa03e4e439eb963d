/**
 * What the screens take that aren't built yet, so that others can open them by the right names. Whoever
 * builds one moves its line into the screen's own file.
 */
import type { RouteParams } from '@/services/navigation/NavigationHandle';

declare module '@/services/navigation/routes' {
  interface Routes {
    // Nobody has written yet what these take.
    templateDev: RouteParams;
    templateDevPC: RouteParams;
    workingDev: RouteParams;
  }
}
