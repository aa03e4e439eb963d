import { act, fireEvent, screen } from '@testing-library/react-native';

import { ModalHost } from '@/kit/ModalHost';
import type { SelectorSection } from '@/models/selector';
import { Geolocation } from '@/services/Geolocation';
import { Images } from '@/services/Images';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { hideToast, toastStore } from '@/services/toasts';
import { comingWorks } from '@/templates/comingWorks';
import { workingDraft } from '@/templates/drafts';

import { renderScreen } from '../../test/renderScreen';
import { firstChoices } from './choices';
import { keepChoices } from './keptChoices';
import { PublishImageGrid } from './PublishImageGrid';
import SelectLocations from './SelectLocations';
import Selector from './Selector';
import WorksForward from './WorksForward';
import WorksPublish from './WorksPublish';
import WorksPublishImages from './WorksPublishImages';

jest.mock('@/widgets/MusicPlayer', () => ({ MusicPlayer: () => null }));
jest.mock('@/platform/videoStill', () => ({
  videoStill: async () => ({ uri: 'file:///still.jpg', width: 3, height: 4 }),
}));

const navigation = {
  navigate: jest.fn(),
  push: jest.fn(),
  replace: jest.fn(),
  pop: jest.fn(),
  isFocused: () => true,
  addListener: () => () => undefined,
};
const request = jest.fn();
const pass = (time = 0) => act(() => jest.advanceTimersByTimeAsync(time));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  NavigationStack.navigator = navigation as never;
  NavigationStack.justMoved.clear();
  globalThis.User = { isLogin: true } as never;
  globalThis.fontScale = 1;
  globalThis.post = request;
  globalThis.uploadMultiple = jest.fn(async ({ items }) => items.map(() => 'http://a.test/1.jpg'));
});
afterEach(() => {
  act(() => Siblings.destroy());
  jest.useRealTimers();
});

describe('the publish form', () => {
  const images = [1, 2, 3].map((name) => ({ type: 'works-photo', uri: `file:///${name}.jpg` }));
  const publish = async (times = 1) => {
    for (let press = 0; press < times; press++) fireEvent.press(screen.getByText('发布'));
    await pass();
  };

  test('publishes a single work after two quick taps, and opens the next screen when it has arrived', async () => {
    let answer = (_: object) => {};
    request.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    renderScreen(<WorksPublishImages hasWorksPhoto images={images} />, navigation);
    await publish(2);
    expect(request).toHaveBeenCalledTimes(1);
    expect(navigation.replace).not.toHaveBeenCalled();
    answer({ worksId: 7, works: {} });
    await pass();
    expect(navigation.replace).toHaveBeenCalledWith('worksPublishDone', expect.anything());
    // The form must not become visible again while the next screen opens.
    screen.getByText(/^正在上传/);
  });

  test('doesn’t speak of an upload while it saves a picture to the album only', async () => {
    jest.spyOn(Images, 'saveToCameraRoll').mockReturnValueOnce(new Promise(() => undefined));
    const choices = { ...firstChoices({}), pictures: [images[0]], saveOption: 2 as const };
    renderScreen(<WorksPublishImages hasWorksPhoto image={images[0]} choices={choices} />, navigation);
    fireEvent.press(screen.getByText('保存'));
    await pass();
    screen.getByText('正在保存');
  });

  test.each([
    [
      'tells an author who leaves during the upload that it goes on',
      '发布',
      0,
      ['作品还在继续发布，不想要可以稍后删除'],
    ],
    ['says nothing of an upload if the picture is only saved', '保存', 2, []],
  ] as const)('%s', async (_, label, saveOption, expected) => {
    const never = new Promise<never>(() => undefined);
    request.mockReturnValue(never);
    jest.spyOn(Images, 'saveToCameraRoll').mockReturnValueOnce(never);
    toastStore.current().forEach(({ id }) => hideToast(id));
    const choices = { ...firstChoices({}), pictures: [images[0]], saveOption };
    renderScreen(<WorksPublishImages hasWorksPhoto image={images[0]} choices={choices} />, navigation);
    fireEvent.press(screen.getByText(label));
    await pass();
    fireEvent.press(screen.getByLabelText('返回'));
    expect(navigation.pop).toHaveBeenCalledTimes(1);
    expect(toastStore.current().map(({ content }) => content)).toEqual(expected);
  });

  test('can still publish after a tap on the back button that had no effect', async () => {
    request.mockResolvedValue({ worksId: 7, works: {} });
    renderScreen(<WorksPublishImages hasWorksPhoto images={images} />, navigation);
    // The back button has no effect here, because the screen on top has only just closed.
    NavigationStack.justMoved.add('pop');
    fireEvent.press(screen.getByLabelText('返回'));
    expect(navigation.pop).not.toHaveBeenCalled();
    await publish();
    expect(request).toHaveBeenCalledTimes(1);
  });

  test('publishes no removed pictures, even after the author has returned to the editor', async () => {
    request.mockResolvedValue({ worksId: 7, works: {} });
    const comingWork = comingWorks.begin();
    const open = () =>
      renderScreen(<WorksPublishImages hasWorksPhoto images={images} comingWork={comingWork} />, navigation);
    const { unmount } = open();
    for (let time = 0; time < 2; time++) fireEvent.press(screen.getByLabelText('移除第1张'));
    unmount();
    open();
    await publish();
    const [{ items }] = jest.mocked(uploadMultiple).mock.lastCall!;
    expect(items.map(({ uri }) => uri)).toEqual(['file:///3.jpg']);
  });

  describe('after another work was published with other options', () => {
    const closed = { isPublic: false, saveOption: 0, templateOption: 0 } as const;
    const open = { isPublic: true, saveOption: 0, templateOption: 1 } as const;
    const template = { version: 'v2' as const, width: 3, height: 4, components: [] };
    const picture = { ...images[0], template };
    const write = async () => {
      // Text fields become editable when their screen has opened.
      await pass(300);
      fireEvent.changeText(screen.getByLabelText('标题'), '断桥');
    };
    const none = () => undefined;

    test.each([
      ['keeps a changed work private and its template unsaved', closed, write, open, closed],
      ['keeps a work private whose response was lost', closed, publish, open, closed],
      ['follows the latest options if the author has changed nothing', closed, none, open, open],
      ['doesn’t open the changed work of an author who now publishes privately', open, write, closed, closed],
    ])('%s', async (_, first, step, other, expected) => {
      globalThis.User = { isLogin: true, knowsPublications: true } as never;
      request.mockRejectedValue(new Error('Network Error'));
      const comingWork = comingWorks.begin();
      const visit = async (shown: typeof open | typeof closed, step: () => unknown) => {
        const { unmount } = renderScreen(
          <WorksPublishImages hasWorksPhoto image={picture} comingWork={comingWork} />,
          navigation,
        );
        await screen.findByText(shown.isPublic ? '保存并公开使用' : '不公开');
        await step();
        unmount();
      };
      await keepChoices({ ...firstChoices({}), ...first }, false);
      await visit(first, step);
      await keepChoices({ ...firstChoices({}), ...other }, false);
      request.mockClear();
      await visit(expected, publish);
      const { isPublic, templateOption } = request.mock.lastCall[0].data;
      expect([isPublic, templateOption]).toEqual([expected.isPublic, expected.templateOption]);
    });
  });

  test('shows why the server has refused the work, and can publish it again', async () => {
    request.mockRejectedValue({ result: 'fail', message: '正文请不要超过5000个字' });
    renderScreen(<WorksPublishImages images={images} />, navigation);
    await publish();
    expect(toastStore.current().at(-1)?.content).toBe('正文请不要超过5000个字');
    request.mockResolvedValue({ worksId: 7, works: {} });
    await publish();
    expect(navigation.navigate).toHaveBeenCalledWith('IndexUserHome', expect.anything());
  });

  test('highlights pictures whose origin is already recorded, and can publish the work without recording', async () => {
    request.mockRejectedValueOnce({
      result: 'fail',
      isNFT: true,
      nfts: { 1: { isNFT: true, hasSimilar: true }, 2: {} },
    });
    request.mockResolvedValue({ worksId: 7, works: {} });
    renderScreen(
      <>
        <WorksPublishImages hasWorksPhoto images={images} makeNFT />
        <ModalHost />
      </>,
      navigation,
    );
    await publish();
    screen.getByText(/包含了 1 个已存在或相似的NFT作品/);
    fireEvent.press(screen.getByText('继续发布'));
    await pass();
    expect(request.mock.calls.map(([{ data }]) => data.enableNFT)).toEqual([true, false]);
    expect(navigation.replace).toHaveBeenCalledWith('worksPublishDone', expect.anything());
  });
});

test('a repost is also posted as a comment only if the user has chosen it', async () => {
  request.mockResolvedValue({});
  renderScreen(<WorksForward item={{ id: 7 }} />, navigation);
  fireEvent.press(screen.getByText('转发'));
  await pass();
  fireEvent.press(screen.getByLabelText('同时评论'));
  fireEvent.press(screen.getByText('转发'));
  await pass();
  expect(request.mock.calls.map(([{ data }]) => [data.works_id, data.comment])).toEqual([
    [7, false],
    [7, true],
  ]);
});

test('the grid with large cells passes a chosen video to its parent screen', async () => {
  jest.spyOn(Permissions, 'requestPhotos').mockResolvedValue('ok');
  const onVideosSelected = jest.fn();
  renderScreen(
    <PublishImageGrid images={[]} onChange={jest.fn()} onDrag={jest.fn()} onVideosSelected={onVideosSelected} />,
    navigation,
  );
  fireEvent.press(screen.getByLabelText('添加视频'));
  await pass();
  const [route, { _parent, assetType, allowMax }] = navigation.push.mock.lastCall;
  expect([route, assetType, allowMax]).toEqual(['imagePickerLocal', 'Videos', 1]);
  _parent.onImagesSelected(['a video']);
  expect(onVideosSelected).toHaveBeenCalledWith(['a video']);
});

test('the draft of a video contains a single URI of the video, and its preview picture', async () => {
  jest.spyOn(Permissions, 'requestPhotos').mockResolvedValue('ok');
  renderScreen(<WorksPublish startFromPublish />, navigation);
  fireEvent.press(screen.getByLabelText('添加视频'));
  await pass();
  const ofAndroid = {
    id: 'content://media/5',
    uri: 'file:///rain.mp4',
    thumb: 'content://media/5',
    width: 4,
    height: 3,
  };
  act(() => navigation.push.mock.lastCall[1]._parent.onImagesSelected([ofAndroid]));
  await pass();
  const [{ choices }] = await workingDraft.read();
  expect(choices?.video).toEqual({ uri: 'file:///rain.mp4', thumb: 'file:///still.jpg', width: 3, height: 4 });
});

describe('the screen to choose a place', () => {
  const onSelectOption = jest.fn();
  const earlier = { subject: '西湖', value: '西湖' };
  const open = () =>
    renderScreen(<SelectLocations selectedLocation={earlier} onSelectOption={onSelectOption} />, navigation);

  test('can remove the place without a position', async () => {
    jest.spyOn(Geolocation, 'getLocation').mockRejectedValue('error');
    open();
    await pass();
    screen.getByText('西湖');
    fireEvent.press(screen.getByText('不显示位置'));
    expect(onSelectOption).toHaveBeenCalledWith([expect.objectContaining({ value: '' })], undefined);
  });

  const position = {
    longitude: 120,
    latitude: 30,
    country: '中国',
    province: '浙江省',
    city: '杭州市',
    district: '西湖区',
  };

  test.each([
    ['keeps the position of a place that is chosen again elsewhere', [], []],
    ['returns the new position of a place that is chosen again nearby', [{ name: '西湖', addr: '龙井路' }], [position]],
  ])('%s', async (_, pois, expected) => {
    jest.spyOn(Geolocation, 'getLocation').mockResolvedValue(position);
    request.mockResolvedValue({ info: { pois } });
    open();
    await pass();
    fireEvent.press(screen.getByText('西湖'));
    expect(onSelectOption.mock.calls.map(([, place]) => place)).toMatchObject(expected);
    expect(navigation.pop).toHaveBeenCalledTimes(1);
  });

  test('offers each nearby place once, and returns the position of the device with it', async () => {
    jest.spyOn(Geolocation, 'getLocation').mockResolvedValue(position);
    const pois = [{ name: '西湖', addr: '龙井路' }, { name: '无址' }, { name: '断桥', addr: '北山街' }];
    request.mockResolvedValue({ info: { pois } });
    open();
    await pass();
    const shown = screen.getAllByText(/^(不显示位置|西湖|杭州市西湖区|无址|断桥)$/).map(({ props }) => props.children);
    expect(shown).toEqual(['不显示位置', '西湖', '杭州市西湖区', '断桥']);
    fireEvent.press(screen.getByText('断桥'));
    expect(onSelectOption).toHaveBeenCalledWith([expect.anything()], { ...position, address: '断桥' });
  });
});

test('shows further lists only while an option of the first is selected, and returns all selected options together', () => {
  const onSelectOption = jest.fn();
  const section = (name: string, value: number): SelectorSection => ({
    section: name,
    options: [{ subject: `${name}${value}`, value, selected: true }],
  });
  renderScreen(
    <Selector options={[section('原创', 1), section('转发', 2)]} onSelectOption={onSelectOption} />,
    navigation,
  );
  fireEvent.press(screen.getByText('原创1'));
  expect(screen.queryByText('转发2')).toBeNull();
  expect(onSelectOption).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('完成'));
  expect(onSelectOption).toHaveBeenCalledWith([undefined, expect.objectContaining({ value: 2 })]);
});
