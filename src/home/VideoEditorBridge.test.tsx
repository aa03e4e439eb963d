import { render } from '@testing-library/react-native';

import { nativeLog } from '@/platform/nativeLog';
import { videoEditorModule } from '@/platform/videoEditorModule';
import { NavigationStack } from '@/services/navigation/NavigationStack';

import { VideoEditorBridge } from './VideoEditorBridge';

jest.mock('@/theme/Screen', () => ({ Screen: { isIOS: false } }));

it("publishes a video that was edited for an event with the event's tag, and the next video without it", () => {
  const push = jest.fn();
  NavigationStack.navigator = { push } as never;
  jest.spyOn(videoEditorModule, 'present').mockImplementation(async () => {
    nativeLog.fire('VideoEditorDidSave', { uri: 'file:///rain.mp4' });
  });
  render(<VideoEditorBridge />);
  globalThis.defaultWorksPublishTags = '春日';
  for (let time = 0; time < 2; time++) {
    EventEmitter.emit('present-video');
    NavigationStack.justMoved.clear();
  }
  expect(push.mock.calls.map(([route, { video, defaultTags }]) => [route, video.filename, defaultTags])).toEqual([
    ['worksPublish', 'rain.mp4', '春日'],
    ['worksPublish', 'rain.mp4', ''],
  ]);
});
