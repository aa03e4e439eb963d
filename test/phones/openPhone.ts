/** The whole app on a phone that only this test has, with a service of its own. */
import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { createElement } from 'react';
import { AppRegistry, Platform, StyleSheet } from 'react-native';
import { create } from 'react-test-renderer';

import type { Workbench } from '@/editor/workbench/Workbench';

import { faultsOfDrawing, widthOfText } from './drawings';
import { type Drawn, isText, isView, within, wordsIn } from './drawn';
import { fail, walk } from './failures';
import { closeKeyboard, Field, moveKeyboard } from './fields';
import { traffic } from './network';
import { weigh } from './pictures';
import { placesIn, placeViews, preparePlaces, unseenTexts } from './places';
import { unknownStyles } from './styles';
import { losesFinger, spread, takesFinger, tap } from './touch';

export { type Drawn, within } from './drawn';

const nameOf = (view: Drawn): string =>
  view.memoizedProps['aria-label'] ?? view.memoizedProps.accessibilityLabel ?? wordsIn(view);

/** What people do to tips and questions that they didn't ask for. */
const tips = ['关闭提示', '下一个', '朕知道了', '我知道了', '暂不下载'];

/** A view by its name, or by those that it lies in. */
function describe(view: Drawn): string {
  const around = [];
  for (let each: Drawn | null = view; each && around.length < 12; each = each.return) {
    const { name, displayName } = (each.type ?? {}) as { name?: string; displayName?: string };
    if (name ?? displayName) around.push(name ?? displayName);
  }
  return `${view.type as string} "${nameOf(view).slice(0, 20)}" in ${around.join(', ')}`;
}

/** Not by navigation, which says so of a whole screen below one that doesn't slide. */
function isClosed(style: any) {
  const { display, visibility } = StyleSheet.flatten(style) ?? {};
  return display === 'none' && !visibility;
}

const takesGestures = ({ memoizedProps }: Drawn) => memoizedProps?.gesture !== undefined;

/** These stand at the head of their screens, where no keyboard reaches, as fields to search with do. */
// prettier-ignore
const highFields = ['你的名字', '附加签名', '请输入昵称', '点击填写个人兴趣爱好、生活方式等', '请输入您的微信昵称', '请输入您的微信号', '搜索大学名称'];
const isHigh = ({ placeholder, returnKeyType }: Drawn['memoizedProps']) =>
  returnKeyType === 'search' || highFields.includes(placeholder);

/** The other text fields, and how the views around each are laid out. */
function fieldsIn(first: Drawn | null, above: Drawn[] = []): { field: object; name: string; around: string }[] {
  const found = [];
  for (let each = first; each; each = each.sibling) {
    const { stateNode: field, memoizedProps: props } = each;
    // On iPhones a scrolling view makes room by itself when it was asked to.
    const isSafe = Platform.OS === 'ios' && above.some((view) => view.memoizedProps?.automaticallyAdjustKeyboardInsets);
    if (isView(each) && props.onChangeText && !isHigh(props) && !isSafe) {
      const around = JSON.stringify(above.filter(isView).map((view) => view.memoizedProps.style));
      found.push({ field, name: props.placeholder ?? props['aria-label'], around });
    }
    found.push(...fieldsIn(each.child, [...above, each]));
  }
  return found;
}

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/** Counts looks, not seconds: a module that is translated for the first time holds up everything else. */
export async function until<Value>(what: string, look: () => Value | Promise<Value>): Promise<NonNullable<Value>> {
  for (let looks = 0; looks < 1500; looks++) {
    const found = await look();
    if (found) return found;
    await pause(20);
  }
  throw new Error(`Waited in vain for ${what}`);
}

async function startService() {
  const data = mkdtempSync(join(tmpdir(), 'quillet-phone-'));
  const service = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', '--port', '0', '--data', data]);
  const close = () => {
    service.kill();
    rmSync(data, { recursive: true, force: true });
  };
  let said = '';
  for (const stream of [service.stdout, service.stderr]) stream.on('data', (part) => (said += part));
  try {
    const [, mobile, password] = await until('the service', () => /体验账号 (\d+) {2}密码 (\S+)/.exec(said));
    process.env.QUILLET_SETTINGS = join(data, 'app-settings.json');
    return { mobile, password, close };
  } catch (failure) {
    close();
    throw new Error(`${failure}: ${said}`);
  }
}

export async function openPhone() {
  const service = await startService();
  return startApp(service).catch((failure) => {
    service.close();
    throw failure;
  });
}

async function startApp(service: Awaited<ReturnType<typeof startService>>) {
  await preparePlaces();
  const register = jest.spyOn(AppRegistry, 'registerComponent');
  await import('../../index');
  const app = create(createElement(register.mock.lastCall![1]()));
  await until('the first view', () => app.toJSON());

  const all = () => within((app.root as any)._currentFiber());

  const placed = new WeakSet<object>();

  /** Gives new views their places and pictures, as a phone does. Answers whether there were any. */
  async function place(): Promise<boolean> {
    const waiting = all().filter(
      (view) =>
        isView(view) && (view.memoizedProps.onLayout || view.memoizedProps.onLoad) && !placed.has(view.stateNode),
    );
    const places = waiting.length > 0 ? placesIn(screen()) : undefined;
    for (const view of waiting) {
      placed.add(view.stateNode);
      const { x = 0, y = 0, width = 0, height = 0 } = places?.get(view.stateNode) ?? {};
      const layout = { x, y, width: view.type === 'Text' ? widthOfText(view) : width, height };
      view.memoizedProps.onLayout?.({ nativeEvent: { layout } });
      view.memoizedProps.onLoad?.({ nativeEvent: {} });
    }
    return waiting.length > 0;
  }

  /** Waits until nothing more comes, and looks at it. */
  async function settle() {
    for (let rests = 0; rests < 2;) {
      await pause(10);
      rests = (await place()) || traffic.open ? 0 : rests + 1;
    }
    look();
  }

  const seen = new WeakSet<object>();

  function look() {
    weigh((app.root as any)._currentFiber());
    for (const drawn of all()) {
      const { type, memoizedProps: props } = drawn;
      faultsOfDrawing(drawn).forEach(fail);
      if (isText(drawn)) {
        let around = drawn.return!;
        while (!isView(around)) around = around.return!;
        if (!/^Text(Input)?$/.test(String(around.type))) fail(`"${props}" stands outside a Text, in ${around.type}`);
      } else if (isView(drawn) && !seen.has(props)) {
        seen.add(props);
        unknownStyles(type as string, props.style).forEach(fail);
        if (losesFinger(drawn)) fail(`The pages around ${describe(drawn)} scroll in its place`);
        if (Platform.OS === 'ios' && type !== 'Text' && props.accessible) {
          // VoiceOver goes into no view that is one thing to it.
          const isLost = (each: Drawn) =>
            isView(each) && takesFinger(each) && ![props['aria-label'], ''].includes(nameOf(each));
          within(drawn.child)
            .filter(isLost)
            .forEach((each) => fail(`VoiceOver doesn't find ${describe(each)}`));
        }
        // With this prop a plain view comes into the phone's window and goes, and so does all that lies in it.
        if (type === 'View' && props['aria-hidden'] === false && props.collapsable !== false)
          fail(`"aria-hidden" changes on a view without "collapsable"`);
        // iPhones take away the views of what lies in it, and the gesture library doesn't find them again.
        if (Platform.OS === 'ios' && isClosed(props.style) && within(drawn.child).some(takesGestures))
          fail(`"display: none" holds what takes gestures`);
      }
    }
  }

  const tried = new WeakSet<object>();

  /** It lies over what is being written, unless something around the field makes room for it. */
  async function raiseKeyboard() {
    const before = fieldsIn((app.root as any)._currentFiber()).filter(({ field }) => !tried.has(field));
    if (before.length === 0) return;
    moveKeyboard(true);
    await settle();
    const styles = new Map(fieldsIn((app.root as any)._currentFiber()).map(({ field, around }) => [field, around]));
    for (const { field, name, around } of before) {
      tried.add(field);
      if (styles.get(field) === around) fail(`The keyboard lies over the field "${name}"`);
    }
    moveKeyboard(false);
  }

  /** The view with this label, placeholder or text; of several the topmost. */
  const find = (name: string) =>
    until(name, async () => {
      await place();
      return all().findLast((drawn) => {
        if (!isView(drawn) || isText(drawn)) return false;
        const { 'aria-label': label, accessibilityLabel, placeholder } = drawn.memoizedProps;
        return (
          [label, accessibilityLabel, placeholder].includes(name) || (drawn.type === 'Text' && wordsIn(drawn) === name)
        );
      });
    });

  const screen = () => placeViews((app.root as any)._currentFiber());

  /** A finger on the view. It answers what it reaches in its place; people put tips away that lie over it. */
  async function reach(view: Drawn): Promise<Drawn | null | undefined> {
    const other = await tap(view, screen());
    if (other === undefined) {
      await settle();
      return undefined;
    }
    const tip = all().findLast((drawn) => isView(drawn) && tips.includes(nameOf(drawn)));
    if (!tip || (await tap(tip, screen())) !== undefined) return other;
    await settle();
    return reach(view);
  }

  async function press(target: string | Drawn) {
    if (typeof target === 'string') walk.place += `, ${target}`;
    const view = typeof target === 'string' ? await find(target) : target;
    let other: Drawn | null | undefined;
    for (let looks = 0; looks < 200; looks++) {
      other = await reach(view);
      if (other === undefined) return;
      await pause(20);
    }
    throw new Error(`In place of ${nameOf(view)} the finger reaches ${other && describe(other)}`);
  }

  const { Siblings } = await import('@/services/Siblings');
  await settle();
  return {
    ...service,
    all,
    find,
    press,
    /** Two fingers, one of them so many points below the view. */
    async spread(target: Drawn, below: number) {
      // Tips of a first visit.
      Siblings.destroy();
      await settle();
      spread(target, below, screen());
      await settle();
    },
    async write(name: string, text: string) {
      const field: Field = (await find(name)).return!.stateNode as any;
      await until(`${name} to take typing`, () => field.props.editable !== false);
      field.enter();
      await settle();
      await field.type(text, settle);
    },
    async closeKeyboard() {
      closeKeyboard();
      await settle();
    },
    /** Opens a screen over the home screen, and looks at it or at what it leads to at once. */
    async open(route: string, params?: object) {
      const { NavigationStack } = await import('@/services/navigation/NavigationStack');
      walk.place = route;
      const openScreens = () => NavigationStack.navigator!.openScreens();
      Siblings.destroy();
      if (openScreens().length > 1) {
        NavigationStack.navigator!.popToTop();
        // Else what is looked for there is found on the last screen.
        await settle();
      }
      NavigationStack.navigator!.push(route as never, params as never);
      await until(`something on ${route}`, () => {
        const inFront = openScreens().at(-1);
        const isShown = ({ memoizedProps: props }: Drawn) => props?.isScene && props.routeName === inFront;
        return all().some((drawn) => isShown(drawn) && wordsIn(drawn));
      });
      await settle();
      for (const words of unseenTexts(screen())) fail(`"${words}" has no room`);
      await raiseKeyboard();
    },
    /** Opens an editor, and answers its workbench. */
    async openEditor<Bench extends Workbench>(route: 'photoEditorIndex' | 'photoWorking', params: object) {
      await this.open(route, params);
      const isAround = ({ memoizedProps }: Drawn) => typeof memoizedProps?.value?.openPanel === 'function';
      return (await until('the workbench', () => all().findLast(isAround))).memoizedProps.value as Bench;
    },
    /** Presses all that can be chosen or opened in the component of this name. */
    async pressEach(component: string, state: 'aria-selected' | 'aria-expanded') {
      await settle();
      const find = () => {
        const area = all().findLast(({ type }) => (type as { name?: string } | null)?.name === component);
        return within(area?.child ?? null).filter((each) => isView(each) && each.memoizedProps[state] !== undefined);
      };
      const others = [];
      for (let place = 0; place < find().length; place++) {
        others.push(await reach(find()[place]));
        // What opens may lie over the rest of them.
        if (Siblings.hasSiblings()) Siblings.destroy();
      }
      const other = others.find(Boolean);
      if (other && !others.includes(undefined)) fail(`In place of ${component} the finger reaches ${describe(other)}`);
    },
    async close() {
      app.unmount();
      await until('the last answer', () => traffic.open === 0);
      traffic.isOver = true;
      (globalThis as any).stopTimers();
      service.close();
    },
  };
}
