import { UIManager, type View } from 'react-native';

/** The property in which react-native-web stores the `onLayout` handler of an element (`useElementLayout`). */
const handlerName = '__reactLayoutHandler';

type MeasuredElement = Element & { [handlerName]?: (event: object) => void };
type Measure = (element: Element, report: (x: number, y: number, width: number, height: number) => void) => void;

/**
 * Calls the `onLayout` handlers of `root` and all views in it. react-native-web calls them from a `ResizeObserver`,
 * which browsers only run together with a frame, so never in a hidden tab.
 */
export function reportLayout(root: View): void {
  const top = root as unknown as MeasuredElement;
  for (const element of [top, ...top.querySelectorAll<MeasuredElement>('*')]) {
    if (!element[handlerName]) continue;
    (UIManager.measure as unknown as Measure)(element, (x, y, width, height) =>
      element[handlerName]?.({ nativeEvent: { layout: { x, y, width, height } } }),
    );
  }
}
