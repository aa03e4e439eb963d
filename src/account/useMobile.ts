import { useNavigator, useReturn } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';

/**
 * Loads the mobile number of the signed-in user. Users who signed up with an account of another company may have none.
 * `requireMobile` asks them to add one, and otherwise goes on.
 */
export function useMobile() {
  const navigator = useNavigator();
  const { value, isLoading, hasFailed, refresh } = useLoad(() => ask(API.profile));
  // The mobile number may have been changed on the screen that has just closed.
  useReturn(refresh);

  const user = value?.user;
  const mobile = user?.mobile ?? '';
  const changeMobile = () => navigator.push('changeMobile', { user });

  function requireMobile(reason: string, goOn: () => void) {
    // The user may just have added a number. Until the latest profile has been loaded, only the service knows it.
    if (isLoading || hasFailed || mobile) return goOn();
    alerts.show('请先绑定手机号', reason, [{ text: '取消' }, { text: '去绑定', onPress: changeMobile }]);
  }
  return { mobile, changeMobile, requireMobile };
}
