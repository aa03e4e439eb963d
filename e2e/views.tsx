/** A view that may be watched, on an otherwise empty page. */
import { useEffect, useState } from 'react';
import { AppRegistry, View } from 'react-native';

/** What the watcher has heard. */
export const log: string[] = [];

interface Look {
  width: number;
  isWatched?: boolean;
}

export const handles: { show?: (look: Look) => void } = {};

/**
 * React passes null when the ref is removed. As the function is the same at every render, a change
 * of width doesn't attach it again, and `placed` is logged once.
 */
function place(view: View | null) {
  if (!view) log.push('gone');
  else view.measureInWindow(() => log.push('placed'));
}

function Watched() {
  const [{ width, isWatched }, setLook] = useState<Look>({ width: 100 });
  // `void` keeps the effect from returning the setter, which React would call as a cleanup. `show`
  // exists only after the first effect has run.
  useEffect(() => void (handles.show = setLook), []);
  const watching = isWatched && {
    ref: place,
    onLayout: ({ nativeEvent }: { nativeEvent: { layout: { width: number } } }) => log.push(`width ${nativeEvent.layout.width}`),
    onStartShouldSetResponder: () => true,
    onResponderRelease: () => log.push('touched'),
  };
  // Without `isWatched`, `watching` is undefined and spreading it adds no props.
  return <View testID="view" style={{ width, height: 50 }} {...watching} />;
}

AppRegistry.registerComponent('views', () => Watched);
AppRegistry.runApplication('views', { rootTag: document.body });
