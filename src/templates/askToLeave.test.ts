import { alerts } from '@/platform/alerts';
import { toastStore } from '@/services/toasts';

import { askToLeave } from './askToLeave';
import { comingWorks } from './comingWorks';

test('tells an author who discards a picture while it is being published that the publication goes on', () => {
  jest.spyOn(alerts, 'show').mockImplementation((_title, _text, buttons) => {
    buttons!.find(({ text }) => text === '不保存')!.onPress!();
  });
  const comingWork = comingWorks.begin();
  const discard = () => {
    askToLeave({ comingWork, draft: () => ({ version: 'album' }), close: () => undefined });
    return toastStore.current().map(({ content }) => content);
  };
  expect(discard()).toEqual([]);
  comingWorks.takeName(comingWorks.get(comingWork));
  expect(discard()).toEqual(['作品还在继续发布，不想要可以稍后删除']);
});
