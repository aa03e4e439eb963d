/*
 * Drives the bridge from both ends, with the event `present-video` and the editor's
 * `VideoEditorDidSave`, and watches what is pushed on a fake navigator.
 */
import { render } from '@testing-library/react-native';

import { alerts } from '@/platform/alerts';
import { nativeLog } from '@/platform/nativeLog';
import { videoEditorModule } from '@/platform/videoEditorModule';
import { NavigationStack } from '@/services/navigation/NavigationStack';

import { VideoEditorBridge } from './VideoEditorBridge';

jest.mock('@/theme/Screen', () => ({ Screen: { isIOS: false } }));

it("publishes a video that was edited for an event with the event's tag, and the next video without it", () => {
  const push = jest.fn();
  NavigationStack.navigator = { push } as never;
  // This editor saves as soon as it is presented. `present` in the bridge has stored the event's
  // tag and its navigator by then, which `publish` needs.
  jest.spyOn(videoEditorModule, 'present').mockImplementation(async () => {
    nativeLog.fire('VideoEditorDidSave', { uri: 'file:///rain.mp4' });
  });
  render(<VideoEditorBridge />);
  globalThis.defaultWorksPublishTags = '春日';
  // The first round uses up the tag, so the second must publish with an empty one.
  for (let time = 0; time < 2; time++) {
    EventEmitter.emit('present-video');
    NavigationStack.justMoved.clear();
  }
  expect(push.mock.calls.map(([route, { video, defaultTags }]) => [route, video.filename, defaultTags])).toEqual([
    ['worksPublish', 'rain.mp4', '春日'],
    ['worksPublish', 'rain.mp4', ''],
  ]);
});

it('asks before it opens the form over a screen that the user has opened while a video was downloaded from iCloud', () => {
  const push = jest.fn();
  // `isFocused` returns false, as if the user had left the screen from which the editor was
  // opened.
  NavigationStack.navigator = { push, isFocused: () => false } as never;
  jest.spyOn(videoEditorModule, 'present').mockResolvedValue();
  const ask = jest.spyOn(alerts, 'show').mockImplementation();
  render(<VideoEditorBridge />);
  EventEmitter.emit('present-video');
  // The form opens through a `Navigator` created when the button is pressed, not through the one
  // from `present-video`.
  NavigationStack.navigator = { push } as never;
  nativeLog.fire('VideoEditorDidSave', { uri: 'file:///rain.mp4' });
  expect(push).not.toHaveBeenCalled();
  // The third argument of `alerts.show` holds the buttons. Calling the handler of "发布" stands for
  // the tap.
  ask.mock.lastCall![2]!.find(({ text }) => text === '发布')!.onPress!();
  expect(push).toHaveBeenCalledWith('worksPublish', expect.anything());
});
