import { readFileSync } from 'node:fs';

import { createElement } from 'react';
import { Platform } from 'react-native';
import sharp from 'sharp';

import type { MarkupBench } from '@/editor/markup/MarkupBench';
import type { CanvasEditor } from '@/editor/photo/canvas/CanvasEditor';
import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';
import { type ArtTextRecord, createArtText, softShadow } from '@/editor/photo/kinds/artText/record';

import { browser } from './browser';
import { isView } from './drawn';
import { failures } from './failures';
import { keyboard } from './fields';
import { download, traffic } from './network';
import { type Drawn, openPhone, until, within } from './openPhone';
import { keepFile, photo, readFile } from './packages';
import { captured, lacksPicture, largePhoto, photosIn, pictureHost, takeLargePhoto } from './pictures';
import { leaveAndReturn, playing, ring, type VideoPlayer } from './players';

// The first run on a computer compiles the whole app and its packages, while all other tests are running, too.
jest.setTimeout(600_000);

/**
 * Assigned in `beforeAll`, so it can be used inside the tests but not in the tables of `it.each`,
 * which are evaluated while the tests are still being declared.
 */
let phone: Awaited<ReturnType<typeof openPhone>>;
/** Skips the introduction and signs in. All tests start from there. */
beforeAll(async () => {
  phone = await openPhone();
  await phone.press('跳过');
  await phone.press('同意');
  await phone.open('preLogin');
  await phone.press('同意用户协议和隐私政策');
  await phone.press('手机号快速登录注册');
  await phone.press('账号密码登录');
  await phone.write('输入手机号', phone.mobile);
  await phone.write('输入密码', phone.password);
  await phone.press('确定');
  // `User` is a global, like `EventEmitter` and `post` further down. Waiting for its flag keeps
  // the first test from starting as a guest, and a sign-in that fails is reported here by name.
  await until('the sign-in', () => User.isLogin);
});
// `splice(0)` empties the shared list while reading it, so a failure is charged to the test that
// caused it and not to the following ones as well. Tests without an expectation of their own rely
// on this check.
afterEach(() => expect(failures.splice(0)).toEqual([]));
// If `openPhone` rejects, `phone` is still undefined here. Without `?.`, a TypeError would then
// appear beside the real error.
afterAll(() => phone?.close());

it('shows the tabs', async () => {
  for (const tab of ['模板', '消息', '我的', '首页']) await phone.press(tab);
});

it('opens every screen', async () => {
  // These modules are loaded when the test runs, and thus after `beforeAll` has opened the phone.
  const { allScreens } = await import('@/navigation/Screens');
  const { routeName } = await import('@/navigation/registry');
  const { screenParams } = await import('./screenParams');
  const params: Record<string, object | undefined> = await screenParams();
  // The routes come from the app's own table, so a new screen is visited without a change here. A
  // route without an entry in `params` is opened with undefined, so an entry is needed just for
  // screens that can't do without parameters.
  for (const route of Object.keys(allScreens).map(routeName)) {
    // Only template developers can open this screen.
    if (route !== 'templateDevPC') await phone.open(route, params[route]);
  }
});

it('shows pictures that failed to load as soon as their host responds again', async () => {
  // The host has to be down before the screen opens, or its pictures would load at the first
  // attempt.
  pictureHost.isDown = true;
  await phone.open('userRank');
  // Proves that the outage has reached the screen. Without this, the wait below would also succeed
  // if no picture had failed.
  expect(phone.all().some(lacksPicture)).toBe(true);
  pictureHost.isDown = false;
  await until('all pictures', () => !phone.all().some(lacksPicture));
});

it('opens the profile of a user mentioned in a notice, and not the subject of the notice', async () => {
  const { NavigationStack } = await import('@/services/navigation/NavigationStack');
  await phone.open('messageMentions');
  await phone.press(`@${User.username}`);
  // Skips the two screens that are open before the press. The rest must be exactly one screen, so
  // the test also fails if the subject of the notice opens in addition to the user.
  expect(NavigationStack.navigator!.openScreens().slice(2)).toEqual(['userIndex']);
});

it('opens each panel of the photo editor', async () => {
  const { tools } = await import('@/editor/photo/tools/tools');
  const { newComponents } = await import('./newComponents');
  const bench = await phone.openEditor<CanvasEditor>('photoEditorIndex', { image: photo });
  for (const { title, Sheet } of tools) {
    // A tool without a `Sheet` has no panel to go through.
    if (!Sheet) continue;
    bench.openTool(title);
    await phone.pressEach(Sheet.name, 'aria-selected');
    // Closes the tool before the next one opens, so that its panel isn't still there when the next
    // is searched for choices.
    bench.closeTool();
  }
  for (const component of Object.values(newComponents)) {
    await addAndTap(bench, component);
    // Some components open no panel when tapped, and there is nothing to press for them.
    if (bench.state.panel) await phone.pressEach('PanelHost', 'aria-selected');
  }
});

it('accepts two more characters in a seal that has two', async () => {
  const { newComponents } = await import('./newComponents');
  const bench = await phone.openEditor<CanvasEditor>('photoEditorIndex', { image: photo });
  await addAndTap(bench, newComponents.yinzhang);
  await phone.press('文本');
  await phone.write('请输入内容', '花月');
  // The old characters must still be there, directly followed by the new ones, so an input that
  // stops at two characters or replaces them fails. `JSON.stringify` doesn't escape Chinese
  // characters, so the text can be searched for in the whole document.
  expect(JSON.stringify(bench.state.document)).toContain(`${newComponents.yinzhang.data.text}花月`);
});

/** Adds a component and taps it, which opens its panel. */
async function addAndTap(bench: CanvasEditor, component: DocumentComponent) {
  // Adding a component also selects it, which the search below relies on.
  bench.onAddComponent(component);
  // Reads `selectedId` at each attempt instead of using the id of `component`, so it finds the
  // frame whatever id the editor has given to the new component.
  const isItsFrame = ({ memoizedProps: props }: Drawn) =>
    props?.onFocus && props.component?.id === bench.state.selectedId;
  // Calls the handler from the props instead of pressing the view, so nothing that lies above the
  // component can catch the tap.
  (await until(component.type, () => phone.all().findLast(isItsFrame))).memoizedProps.onFocus();
  // If `bench.state.panel` is undefined, it equals the missing `panel` prop of other views, and
  // the wait ends at once. That lets this function serve components without a panel, too.
  await until('its panel', () => phone.all().some(({ memoizedProps }) => memoizedProps?.panel === bench.state.panel));
}

it('adds text to a high-resolution photo, and changes its font and alignment', async () => {
  // Changes just the stated size, to about 50 megapixels; the rest still describes the small
  // `photo`.
  const image = { ...photo, width: 8160, height: 6120 };
  const bench = await phone.openEditor<CanvasEditor>('photoEditorIndex', { image });
  const verse = createArtText();
  // Three lines have eight characters and the last has six. With lines of equal length, a change
  // of the alignment would move nothing. At a font size of 800, the long lines are about 8 × 800 =
  // 6400 wide.
  const text = '明月几时有？把酒\n问青天，不知天上\n宫阙，今夕是何年\n我欲乘风归去';
  const style = { ...verse.style, ...softShadow, fontSize: 800 };
  await addAndTap(bench, { ...verse, data: { ...verse.data, text }, style });
  for (const name of ['左对齐', '右对齐', '字体', '手迹']) await phone.press(name);
});

it("enlarges a text by a pinch, although one finger doesn't touch it", async () => {
  // The pages of an editor with several photos lie in a horizontal scroll view, which handles touches as well.
  await phone.open('photoEditorIndex', { isBatch: true, images: [photo, photo] });
  // With several photos, each page has an editor of its own. The test takes the one of the first
  // page from its `canvas` prop.
  const isPage = ({ memoizedProps: props }: Drawn) => props?.canvas?.onAddComponent;
  const bench: CanvasEditor = (await until('the pages', () => phone.all().find(isPage))).memoizedProps.canvas;
  const added = createArtText();
  // A text with the default content would open its panel, and the second finger would touch the panel.
  bench.onAddComponent({ ...added, data: { ...added.data, text: '春江花月夜' } });
  // Looks the text up again at each call. `fontSize` below keeps the value from before the pinch,
  // while the last line reads the one after it.
  const verse = () => bench.find(bench.state.selectedId) as ArtTextRecord;
  const { fontSize } = verse().style;
  // Frames of other components have `onScale`, too, so `isSelected` is needed to pick the text
  // that was just added.
  const frame = ({ memoizedProps: props }: Drawn) => props?.onScale && props.isSelected;
  await phone.pinch(
    within((await until('the verse', () => phone.all().findLast(frame))).child).find(isView)!,
    1.5,
    150,
  );
  // The pinch calculates with fractions, so the size is compared with a tolerance of less than
  // 0.005 rather than exactly.
  expect(verse().style.fontSize).toBeCloseTo(2 * fontSize);
});

it('selects the photo of a template by a tap inside the frame around it', async () => {
  // The frame covers the photo completely, as both reach from 0 to 900 in each direction. Its
  // border takes 40 on every side, so the photo shows through between 40 and 860, although the
  // frame is listed after it.
  const style = { position: 'absolute', left: 0, top: 0, width: 900, height: 900, borderWidth: 40 };
  const components = [
    {
      id: 'photo',
      type: 'image',
      isDefault: true,
      data: {},
      position: { x: 0, y: 0 },
      style: { width: 900, height: 900 },
    },
    { id: 'frame', type: 'view', data: {}, style },
  ];
  const template = { version: 'v2', width: 900, height: 1200, components } as PhotoDocument;
  const bench = await phone.openEditor<CanvasEditor>('photoEditorIndex', { image: photo, template });
  const isFrameOfPhoto = ({ memoizedProps: props }: Drawn) => props?.onScale && props.component?.id === 'photo';
  const found = await until('the photo', () => phone.all().find(isFrameOfPhoto));
  // `found` is a component rather than a native view, so the tap goes to the first view drawn
  // inside it.
  await phone.press(within(found.child).find(isView)!);
  expect(bench.state.selectedId).toBe('photo');
});

it('closes the menu of a component by a tap beside it, without selecting anything below', async () => {
  const bench = await phone.openEditor<CanvasEditor>('photoEditorIndex', { image: photo });
  bench.onAddComponent(createArtText());
  // Kept from before the menu opens, to compare it with the selection after the tap.
  const { selectedId } = bench.state;
  // The text gets its box some time after it is added, and it is moved after that. As y grows
  // downwards, -400 moves it up.
  await until('its place', () => bench.state.box);
  bench.nudge({ x: 0, y: -400 });
  bench.settleNudges();
  const isHandle = ({ type, memoizedProps: props }: Drawn) => type === 'View' && props['aria-label'] === '更多';
  await phone.press(await until('the handle', () => phone.all().find(isHandle)));
  // The type of a component is a function with a name, that of a native view is a string, and that
  // of a bare text is null. The optional access covers all three.
  const menu = () => phone.all().find(({ type }) => (type as { name?: string } | null)?.name === 'ActionsMenu');
  await phone.press(within((await until('the menu', menu)).child).find(isView)!);
  // Compares both results at once: the menu is gone, and the text is still selected, so the tap
  // has reached nothing below the menu.
  expect([menu(), bench.state.selectedId]).toEqual([undefined, selectedId]);
});

it('opens each panel of the markup editor', async () => {
  const { ElementRegistry } = await import('@/templates/elements/ElementRegistry');
  const bench = await phone.openEditor<MarkupBench>('photoWorking', { image: photo });
  for (const element of Object.values(ElementRegistry)) {
    bench.addElement(element!);
    // The buttons of this menu are recognised by `aria-expanded`, unlike the choices in the photo
    // editor, which carry `aria-selected`.
    await phone.pressEach('EditorMenu', 'aria-expanded');
    // Deselects the element, so that the menu of the next one doesn't start from this selection.
    bench.clearSelected();
  }
});

it('changes the font, size, colour and content of a text by taps', async () => {
  const { ElementRegistry } = await import('@/templates/elements/ElementRegistry');
  const bench = await phone.openEditor<MarkupBench>('photoWorking', { image: photo });
  bench.addElement(ElementRegistry.Text!);
  // Deselects the new text, so that it is the press on its content that selects it.
  bench.clearSelected();
  await phone.press('单击更改设置文字');
  // Looks for a colour that isn't chosen yet. Pressing the current one might change nothing, and
  // the wait for a further step would not end.
  const otherColor = () =>
    phone
      .all()
      .find(({ type, memoizedProps: props }) => type === 'View' && props.role === 'radio' && !props['aria-checked']);
  // The choices are functions because a colour has no label to press and can be looked up only
  // once its page is open. `as const` keeps the pairs as tuples, so that `page` and `choice` have
  // separate types.
  for (const [page, choice] of [
    ['字体', () => '草书'],
    ['大小', () => '增大文字大小'],
    ['颜色', () => until('a colour', otherColor)],
  ] as const) {
    // `at` grows with each step that can be undone. Remembering it before the presses and waiting
    // for a larger value makes sure that this change has arrived before the next page opens.
    const before = bench.state.at;
    await phone.press(page);
    await phone.press(await choice());
    await until(`a step by ${page}`, () => bench.state.at > before);
  }
  // There is something to undo here because the loop above has made three changes.
  await phone.press('撤销');
  await phone.press('编辑');
});

it('selects each text in an SVG drawing of a template by a tap', async () => {
  const words = ['山中何所有', '岭上多白云'];
  // Both texts end up in the same touchable, so the editor has to find out which of them a tap has
  // hit.
  const texts = words.map((each) => `<text font-size="20">${each}</text>`).join('');
  const template = {
    viewbox: { width: 300, height: 400 },
    components: { card: { html: `<touchable><div>${texts}</div></touchable>` } },
    html: '<div><div style="position:absolute;top:100;left:50"><component name="card"/></div></div>',
  };
  const bench = await phone.openEditor<MarkupBench>('photoWorking', { image: photo, template });
  for (const each of words) {
    await phone.press(each);
    // The words differ, so a selection that stays at the first text fails in the second round.
    expect(bench.shownValues().text).toBe(each);
  }
});

it('rotates a transparent picture without adding a background or reducing its resolution', async () => {
  // A quarter turn must make 3000 × 20 into 20 × 3000. A smaller height would reveal a loss of
  // resolution.
  const clear = { width: 3000, height: 20, channels: 4, background: '#00000000' } as const;
  const uri = keepFile('file:///mock/document/42', await sharp({ create: clear }).png().toBuffer());
  let saved: { uri: string } | undefined;
  await phone.open('retouchPicture', { uri, onSave: (picture: typeof saved) => (saved = picture) });
  await phone.press('旋转');
  await phone.press('完成');
  const turned = sharp(readFile((await until('the turned picture', () => saved)).uri));
  expect(await turned.metadata()).toMatchObject({ width: 20, height: 3000 });
  // A single background colour behind the picture would make every pixel opaque.
  expect((await turned.stats()).isOpaque).toBe(false);
});

it('opens the payment page of the current order, even if another one is still open in the browser', async () => {
  // Returns the address that the browser shows after the press, which is the payment page of this
  // order.
  const pay = async (amount: number) => {
    await phone.open('donateOrder', { amount });
    await phone.press('支付');
    return until('the cashier', () => browser.address);
  };
  await pay(8);
  // Leaving without an address counts as a cancelled payment, whereas the address further down
  // reports a pending one.
  browser.leave();
  await phone.find('支付已取消');
  const cashier = (await download(await pay(18))).bytes.toString();
  // Looks for the amount of the second order. The check works in this direction only: "18.00"
  // contains "8.00", but the page of the first order doesn't contain "18.00".
  expect(cashier).toContain('18.00');
  browser.leave('quillet://paid?payment=pending');
  await phone.find('支付结果确认中');
});

it('offers to reload a web page that the phone has terminated, and supports going back within it', async () => {
  // Reads the props again at each call, as they change with every rendering. It returns undefined
  // while no web view is drawn, so the last line of this test can wait for the page to come back.
  const webPage = () => phone.all().findLast(({ type }) => type === 'WebView')?.memoizedProps;
  await phone.open('webview', { url: 'http://127.0.0.1/pages/help.html' });
  webPage().onNavigationStateChange({ url: 'http://127.0.0.1/pages/2.html', canGoBack: true });
  await until('the arrow of a second page', () => webPage().allowsBackForwardNavigationGestures);
  // Phones render a transparent web view without a background. If the page sets no background either, black text would
  // be unreadable.
  expect(webPage().style.backgroundColor).not.toBe('transparent');
  // Android and iOS report the end of the page's process by different events, so each platform
  // gets its own.
  webPage()[Platform.OS === 'android' ? 'onRenderProcessGone' : 'onContentProcessDidTerminate']({});
  await phone.press('点击重新加载');
  await until('the page', webPage);
});

it('loops music until it is turned off or its screen closes', async () => {
  await phone.open('moodWallIndex');
  (await until('the tune', () => playing()[0])).end();
  // Checked without waiting: the tune must have left the list at once, or the next wait would find
  // the old playback instead of the repetition.
  expect(playing()).toEqual([]);
  await until('its next beginning', () => playing()[0]);
  await phone.press('关闭音乐');
  expect(playing()).toEqual([]);
  await phone.press('播放音乐');
  // The music has to be playing before the screen changes. Otherwise, the last expectation would
  // hold without anything having been stopped.
  await until('the tune', () => playing()[0]);
  await phone.open('settingsIndex');
  expect(playing()).toEqual([]);
});

/** Returns a work with a video, and a function that returns its player while it plays. */
async function findVideo() {
  const { API } = await import('@/services/endpoints');
  const { works } = await post({ url: API.works.search, data: { tags: '热门', worksType: 'video' } });
  const address = works![0].images![0].video;
  // Undefined while the video is paused, has ended or has failed, so `until` can wait for this
  // function to see it play. Comparing the address ignores music that plays at the same time.
  const video = () => playing().find(({ source }) => source.uri === address) as VideoPlayer | undefined;
  return { item: works![0], address, video };
}

it('replays a video after its end, and resumes it when the user returns to the app', async () => {
  const { item, address, video } = await findVideo();
  // After its end, the video is still drawn, but as paused. This view is what the user taps to
  // replay it.
  const paused = () => phone.all().find(({ memoizedProps: props }) => props?.uri === address && props?.isPaused);
  await phone.open('worksDetail', { worksId: item.id });
  (await until('the video', video)).end();
  await phone.press(await until('its end', paused));
  await until('its next beginning', video);
  leaveAndReturn();
  await until('the video after a pause', video);
  await phone.press('全屏播放');
  await phone.open('fullScreenWorks', { item });
  // The video and its music have separate players, and both must be playing at the same moment.
  await until('it and its music', () => video() && playing().some(({ source }) => source.uri.endsWith('.mp3')));
  await phone.open('fullScreenWorks', { item });
  // A second looping view shows that the next video of the feed is drawn beside the current one.
  await until('the next video', () => phone.all().filter(({ memoizedProps: props }) => props?.isLooping).length > 1);
});

it('continues a video that has failed', async () => {
  const { item, video } = await findVideo();
  await phone.open('worksDetail', { worksId: item.id });
  (await until('the video', video)).failAt(3);
  // The failed player must be out of the list before the wait, which would otherwise return it
  // with its old position.
  expect(video()).toBeUndefined();
  // Playback continues at second 3, where it broke off, and not at 0.
  expect((await until('the video after its failure', video)).currentTime).toBe(3);
});

it('offers to continue a video that an alarm has paused', async () => {
  const { item, video } = await findVideo();
  await phone.open('fullScreenWorks', { item });
  // Compares with false because `!video()?.muted` would also be true while no video is playing at
  // all.
  await until('the video with sound', () => video()?.muted === false);
  ring();
  // The next videos of the feed have such a button, too.
  const page = () => phone.all().findLast(({ memoizedProps: props }) => props?.isShown && props.onSlide);
  const isButton = (view: Drawn) => isView(view) && view.memoizedProps['aria-label'] === '播放';
  // If the page isn't drawn yet, `within` gets null, no button is found, and `until` tries again.
  await phone.press(await until('the button', () => within(page()?.child ?? null).find(isButton)));
  await until('the video after the alarm', video);
});

it('keeps the resolution of a photo in the finished picture', async () => {
  const image = await takeLargePhoto();
  await phone.openEditor('photoEditorIndex', { image });
  await phone.press('下一步');
  await phone.find('发布');
  // `splice(0)` also empties the list, so the checks below count just their own pictures. The
  // comparison covers the number of pictures as well as their width.
  expect(captured.splice(0)).toEqual([largePhoto.width]);
  // Five pages with large photos are more than a phone can hold in memory at the same time.
  await phone.openEditor('photoEditorIndex', { images: Array(5).fill(image), isBatch: true });
  await phone.press('下一步');
  await phone.find('发布');
  expect(captured.splice(0)).toEqual(Array(5).fill(largePhoto.width));
  await phone.openEditor('photoWorking', { image });
  await phone.press('完成');
  await phone.find('发布');
  expect(captured.splice(0)).toEqual([largePhoto.width]);
});

it('shows a photo at full resolution when the user zooms in', async () => {
  const { ImageLightBoxNew } = await import('@/widgets/ImageLightBoxNew');
  const { Siblings } = await import('@/services/Siblings');
  Siblings.show(createElement(ImageLightBoxNew, { images: [await takeLargePhoto()] }));
  const area = ({ memoizedProps }: Drawn) => memoizedProps?.listener?.pinch;
  const views = within((await until('the picture', () => phone.all().findLast(area))).child);
  // Searches the tree again at each call, because zooming replaces the photos. Without any photo,
  // `Math.max` returns -Infinity, and the wait for the full width goes on.
  const mostPixels = () => Math.max(...photosIn(within(phone.all().findLast(area)!.child)));
  await phone.pinch(views.find(isView)!, 3);
  await until('all pixels', () => mostPixels() === largePhoto.width);
  // Pinching far together after the enlargement must bring back a smaller picture, so the large
  // one doesn't stay in memory.
  await phone.pinch(views.find(isView)!, 0.1);
  await until('fewer', () => mostPixels() < largePhoto.width);
  await phone.press('图片');
  // The viewer was shown above the screens, so the test waits until it is gone and can't cover
  // those of the following tests.
  await until('the end', () => !Siblings.hasSiblings());
});

it.each(['photoEditorIndex', 'worksPublishImages'])(
  'publishes a picture from %s with a title typed just before, and deletes its draft',
  async (route) => {
    const { workingDraft } = await import('@/templates/drafts');
    const title = '春江潮水连海平，海上明月共潮生。滟滟随波';
    const published = jest.fn();
    EventEmitter.addListener('publish-works', published);
    await phone.open(route, { image: photo, hasWorksPhoto: true });
    // The editor comes one step before the form for publishing, which the other route opens
    // directly.
    if (route === 'photoEditorIndex') await phone.press('下一步');
    await phone.write('添加标题更容易被推荐哦~', title);
    await phone.press('发布');
    await phone.press('返回首页');
    // Looks for the title instead of expecting no drafts at all, since earlier tests may have left
    // some.
    expect((await workingDraft.read()).filter(({ choices }) => choices?.title === title)).toEqual([]);
    // `lastCall` holds the arguments of the latest event, which must be a single object with this
    // title. It is undefined if no event came, and the check fails then, too.
    expect(published.mock.lastCall).toMatchObject([{ title }]);
  },
);

it('publishes a video whose file name contains spaces and Chinese characters', async () => {
  // The file is stored under a percent-encoded address, and the same address is handed to the
  // screen.
  const uri = keepFile(
    'file:///mock/document/%E9%9B%A8%20%E5%A3%B0.mp4',
    readFileSync('assets/samples/album/ripples.mp4'),
  );
  let hasArrived = false;
  EventEmitter.addListener('publish-works', () => (hasArrived = true));
  await phone.open('worksPublish', { video: { ...photo, uri, playableDuration: 5 } });
  traffic.silent = 'upload';
  await phone.press('发布');
  await until('the work', () => hasArrived);
});

it.each([
  ['userSearch', '搜索昵称'],
  ['selectAtUsers', '搜索昵称'],
  ['photoLibrary', '请输入图片关键词'],
  ['photos', '请输入图片关键词'],
])('closes the keyboard when the search button of %s is pressed', async (route, placeholder) => {
  await phone.open(route);
  await phone.write(placeholder, '春');
  // Makes sure that writing has opened the keyboard. Otherwise, the last line would hold even if
  // the button did nothing.
  expect(keyboard.isUp).toBe(true);
  await phone.press('搜索');
  expect(keyboard.isUp).toBe(false);
});

it('replies to a comment with text from which an emoji was deleted', async () => {
  await phone.open('worksDetail', { worksId: 7, initial: 'comments' });
  await phone.press('回复');
  await phone.closeKeyboard();
  await phone.press('回复');
  // The second reply goes to the same comment as the first, and the keyboard must open again
  // nevertheless.
  expect(keyboard.isUp).toBe(true);
  // Takes the placeholder from the field that is drawn last, instead of assuming the words it
  // shows for a reply.
  const { placeholder } = phone.all().findLast(({ type }) => type === 'TextInput')!.memoizedProps;
  // The emoji consists of two UTF-16 units, and deleting just one would leave half a character.
  // After the deletion, "今天" remains in the second line, and "也好" is added to it, which gives the
  // text pressed below.
  await phone.write(placeholder, '昨天好\n今天😄');
  await phone.press('表情');
  await phone.press('删除');
  await phone.write(placeholder, '也好');
  await phone.press('发送');
  await phone.press('昨天好\n今天也好');

  await phone.press('回复');
  await phone.press('更多操作');
  expect(keyboard.isUp).toBe(false);
  await phone.press('取消');
});

it('asks a guest to sign in who has just deleted the name in the signature, with the keyboard still open', async () => {
  const { changeWatermarkSettings } = await import('@/editor/photo/kinds/watermark/settings');
  const { NavigationStack } = await import('@/services/navigation/NavigationStack');
  // The sign-in in `beforeAll` isn't repeated, so a test that needs a user has to stand before
  // this one.
  User.logout();
  await changeWatermarkSettings({ watermarkType: 'Watermark3', username: '知夏' });
  const bench = await phone.openEditor<CanvasEditor>('photoEditorIndex', { image: photo });
  bench.changeWatermark();
  bench.openTool('签名');
  await phone.press('文本');
  await phone.erase('你的昵称');
  // Pressed straight after the deletion, without closing the keyboard, so the empty name has to be
  // taken over by the press itself.
  await phone.press('下一步');
  // The editor and the screen below it make two, so a third one means that the press has led
  // somewhere.
  await until('the next screen', () => NavigationStack.navigator!.openScreens().length > 2);
  expect(NavigationStack.navigator!.openScreens().at(-1)).toBe('preLogin');
});
