import { act, fireEvent, screen } from '@testing-library/react-native';

import type { Media } from '@/api/music';
import { API } from '@/services/endpoints';
import { showToast } from '@/services/toasts';

import { renderScreen } from '../../test/renderScreen';
import MusicIndex from './MusicIndex';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useIsFocused: () => true,
}));

jest.mock('@/services/toasts', () => ({ showToast: jest.fn() }));

const mockSounds: Record<string, { isPlaying: boolean; end: (hasFailed: boolean) => void }> = {};
jest.mock('@/platform/audio', () => {
  const { oneSound } = jest.requireActual('@/platform/oneSound');
  const open = (uri: string, _loop: boolean, end: (hasFailed: boolean) => void) => {
    const sound = { isPlaying: false, end };
    mockSounds[uri] = sound;
    const set = (isPlaying: boolean) => () => void (sound.isPlaying = isPlaying);
    return { play: set(true), pause: set(false), release: set(false) };
  };
  return { audio: oneSound(open) };
});
const playing = () => Object.keys(mockSounds).filter((uri) => mockSounds[uri].isPlaying);

const music = (id: number, title: string): Media => ({ id, title, file_path: `${id}.mp3`, tags: '古琴', duration: 59 });
const library = [music(1, '松风'), music(2, '听潮')];
const category = { id: 5, category_name: '钢琴', category_icon: 'a.png', category_tags: '钢琴 piano' };

const navigation = { pop: jest.fn() };
const onSelected = jest.fn();
const request = jest.fn();

const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const press = async (label: string) => {
  fireEvent.press(screen.getByLabelText(label));
  await pass(0);
};
/** The data of the latest search request. */
const question = () => request.mock.calls.findLast(([{ url }]) => url === API.medias.search)![0].data;

beforeEach(async () => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  request.mockImplementation(async ({ url, data }) => {
    if (url === API.medias.categories) return { data: [category] };
    return { data: url === API.medias.search && data.page === 1 ? library : [] };
  });
  globalThis.post = request as unknown as typeof post;
  renderScreen(<MusicIndex onSelected={onSelected} currentMusic={library[1]} />, navigation);
  await pass(300);
});
afterEach(() => jest.useRealTimers());

test('a search is by keyword or by category, never by both', async () => {
  fireEvent.changeText(screen.getByPlaceholderText('请输入搜索关键词'), '月');
  fireEvent.press(screen.getByText('搜索'));
  await pass(0);
  expect(question()).toEqual({ type: 'audio', keywords: '月', page: 1 });

  fireEvent.press(screen.getByText('钢琴'));
  await pass(0);
  expect(question()).toEqual({ type: 'audio', tags: '钢琴 piano', page: 1 });
  expect(screen.getByDisplayValue('月')).toBeTruthy();

  await press('清空');
  expect(question()).toEqual({ type: 'audio', keywords: '', page: 1 });
});

test('one piece plays at a time, and is shown as paused when it has ended', async () => {
  await press('播放松风');
  await press('播放听潮');
  expect(playing()).toEqual(['2.mp3']);
  expect(screen.getByLabelText('播放松风')).toBeTruthy();

  act(() => mockSounds['2.mp3'].end(false));
  expect(screen.getByLabelText('播放听潮')).toBeTruthy();
  expect(showToast).not.toHaveBeenCalled();
  await press('播放听潮');
  screen.unmount();
  expect(playing()).toEqual([]);
});

test('says that a piece of music cannot be played', async () => {
  await press('播放松风');
  act(() => mockSounds['1.mp3'].end(true));
  expect(showToast).toHaveBeenCalledWith('音乐无法播放', expect.anything());
  expect(screen.getByLabelText('播放松风')).toBeTruthy();
});

test('removing the current music keeps the library open, choosing another one closes it', async () => {
  fireEvent.press(screen.getByText('取消使用'));
  expect(onSelected).toHaveBeenLastCalledWith(null);
  expect(screen.queryByText('使用中：听潮')).toBeNull();
  expect(navigation.pop).not.toHaveBeenCalled();

  await press('使用松风');
  expect(onSelected).toHaveBeenLastCalledWith(expect.objectContaining({ id: 1, file_path: '1.mp3' }));
  expect(navigation.pop).toHaveBeenCalled();
});

test('a favourite changes its star only after the server has accepted it', async () => {
  const isKept = () => screen.getByLabelText('收藏松风').props['aria-checked'];
  request.mockRejectedValueOnce(new Error());
  await press('收藏松风');
  expect(isKept()).toBe(false);
  await press('收藏松风');
  expect(request).toHaveBeenLastCalledWith({ url: API.medias.favorite, data: { medias_id: 1, type: 1 } });
  expect(isKept()).toBe(true);
});
