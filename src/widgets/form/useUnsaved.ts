import { useBack, useNavigator, useNoSwipe } from '@/kit/screenHooks';
import { alerts } from '@/platform/alerts';

export const askToDiscard = (leave: () => void) =>
  alerts.show('放弃修改吗？', '您所做的更改还没有保存', [{ text: '取消' }, { text: '放弃', onPress: leave }]);

/**
 * Asks the user for confirmation before a screen with unsaved changes closes. Returns the callback for the back arrow
 * in the navigation bar.
 */
export function useUnsaved(isChanged: boolean): () => void {
  const navigator = useNavigator();
  const pop = () => navigator.pop();
  function leave() {
    if (isChanged) askToDiscard(pop);
    else pop();
  }
  useNoSwipe(isChanged);
  useBack(() => {
    leave();
    return true;
  });
  return leave;
}
