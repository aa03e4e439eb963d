import { showOutsidePage } from './outsidePage.web';
import { signInBy } from './signInPage';

export const outsideSignIn = signInBy(
  (address) =>
    new Promise((resolve) => {
      const end = (told: Record<string, string> = {}) => {
        close();
        resolve(told);
      };
      const close = showOutsidePage({
        title: '授权登录',
        closeLabel: '取消登录',
        address,
        onMessage: end,
        onLeave: () => end(),
      });
    }),
);
