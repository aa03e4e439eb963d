import { useClose, useNavigator } from '@/kit/screenHooks';
import { alerts } from '@/platform/alerts';
import { Tools } from '@/services/Tools';

/**
 * Returns a function that confirms a change of the account and closes the form. If the user has already gone on to
 * another screen, a toast confirms it, because an alert would interrupt them.
 */
export function useFinish(): (confirmation: string) => void {
  const navigator = useNavigator();
  const close = useClose();
  return (confirmation) => {
    if (navigator.isVisible()) return alerts.show(confirmation, '', [{ text: '确定', onPress: close }]);
    Tools.toast(confirmation);
    close();
  };
}
