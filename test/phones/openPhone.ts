/** Starts the whole app on a simulated phone, with a service of its own. */
import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { createElement, Profiler } from 'react';
import { AppRegistry } from 'react-native';
import { create } from 'react-test-renderer';

import type { Workbench } from '@/editor/workbench/Workbench';

import { faultsOfDrawing } from './drawings';
import { describe, type Drawn, isText, isView, nameOf, viewsAround, within, wordsIn } from './drawn';
import { fail, walk } from './failures';
import { closeKeyboard, type Field, lowFields, moveKeyboard } from './fields';
import { traffic } from './network';
import { loadPicture, weigh } from './pictures';
import { preparePlaces, unseenTexts } from './places';
import { readScreen } from './screen';
import { pinch, tap } from './touch';
import { faultsOfView } from './views';

export { type Drawn, within } from './drawn';

/** The buttons that close hints and questions which appear on their own. */
const tips = ['关闭提示', '下一个', '朕知道了', '我知道了', '暂不下载'];

/** Returns whether a view has one of these names as its label, its placeholder or its text. */
function isCalled(drawn: Drawn, names: string[]) {
  if (!isView(drawn)) return false;
  const { 'aria-label': label, accessibilityLabel, placeholder } = drawn.memoizedProps;
  const own = drawn.type === 'Text' ? wordsIn(drawn) : undefined;
  return [label, accessibilityLabel, placeholder, own].some((name) => names.includes(name));
}

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/** Resolves when React has finished rendering. */
const drawn = () =>
  new Promise((resolve) => {
    const { unstable_scheduleCallback: schedule, unstable_IdlePriority: idle } = jest.requireActual('scheduler');
    schedule(idle, resolve);
  });

/**
 * Waits for a condition. The limit is a number of attempts and not a time, because the first import of a module, which
 * compiles it, can take long.
 */
export async function until<Value>(what: string, look: () => Value | Promise<Value>): Promise<NonNullable<Value>> {
  for (let looks = 0; looks < 3000; looks++) {
    const found = await look();
    if (found) return found;
    await pause(10);
  }
  throw new Error(`Timed out waiting for ${what}`);
}

async function startService() {
  const data = mkdtempSync(join(tmpdir(), 'quillet-phone-'));
  const service = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', '--port', '0', '--data', data]);
  const close = () => {
    service.kill();
    // Windows doesn't delete the database until the service has ended.
    rmSync(data, { recursive: true, force: true, maxRetries: 9 });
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
  /** The number of React's renders. */
  let drawings = 0;
  const whole = createElement(register.mock.lastCall![1]());
  const app = create(createElement(Profiler, { id: 'app', onRender: () => void drawings++ }, whole));
  await until('the first view', () => app.toJSON());

  const { NavigationStack } = await import('@/services/navigation/NavigationStack');
  const { Siblings } = await import('@/services/Siblings');

  /** Caches a value that is read from the rendered views until React renders again. */
  function readOnce<Value>(read: (first: Drawn) => Value) {
    let value: Value;
    let readAt = -1;
    return () => {
      if (readAt !== drawings) {
        readAt = drawings;
        value = read((app.root as any)._currentFiber());
      }
      return value;
    };
  }
  const all = readOnce((first) => within(first));
  const screen = readOnce(() => readScreen(all()[0]));

  /** How many times in a row nothing has changed: neither a render nor a pending response. */
  let rests = 0;
  const placed = new WeakSet<object>();

  /** Reports the layout of new views and the loading of their pictures, as a phone does. */
  async function live() {
    for (let seen = 0; !traffic.isOver; await pause(10)) {
      await drawn();
      rests = traffic.open ? 0 : rests + 1;
      if (seen === drawings) continue;
      seen = drawings;
      const waiting = all().filter(
        (view) =>
          isView(view) &&
          (view.type === 'Image' || view.memoizedProps.onLayout || view.memoizedProps.onLoad) &&
          !placed.has(view.stateNode),
      );
      for (const view of waiting) {
        placed.add(view.stateNode);
        const { onLayout } = view.memoizedProps;
        if (onLayout) {
          const { x = 0, y = 0, width = 0, height = 0 } = screen().places.get(view.stateNode) ?? {};
          onLayout({ nativeEvent: { layout: { x, y, width, height } } });
        }
        loadPicture(view);
      }
      if (waiting.length > 0) rests = 0;
    }
  }

  /** Waits until the app is idle, and then checks what is visible. */
  async function settle() {
    rests = 0;
    await until('a rest', () => rests > 1);
    look();
  }

  const seen = new WeakSet<object>();

  const look = readOnce(() => {
    weigh(all());
    for (const drawn of all()) {
      if (isView(drawn)) faultsOfDrawing(drawn).forEach(fail);
      const news = isText(drawn) ? drawn.stateNode : isView(drawn) && drawn.memoizedProps;
      if (!news || seen.has(news)) continue;
      seen.add(news);
      faultsOfView(drawn).forEach(fail);
    }
  });

  const tried = new WeakSet<object>();

  /**
   * Reports text fields that the keyboard covers. The app must change the layout around such a field when the keyboard
   * opens.
   */
  async function raiseKeyboard() {
    const around = () => new Map(lowFields(screen().places).map((field) => [field.field, field]));
    const findCovered = async () => {
      moveKeyboard(false);
      await settle();
      const before = around();
      moveKeyboard(true);
      await settle();
      const after = around();
      return [...before.values()].filter(
        ({ field }) => !tried.has(field) && after.get(field)?.around === before.get(field)!.around,
      );
    };
    if (![...around().keys()].some((field) => !tried.has(field))) return;
    let covered = await findCovered();
    // Screens that open the keyboard themselves may have done so in the meantime, so the check is repeated.
    for (let tries = 0; covered.length > 0 && tries < 5; tries++) covered = await findCovered();
    for (const { name } of covered) fail(`The keyboard covers the field "${name}"`);
    for (const field of around().keys()) tried.add(field);
    moveKeyboard(false);
  }

  /**
   * Waits for the view with this label, placeholder or text, and returns it. If there are several, returns the topmost
   * one.
   */
  const find = (name: string) => until(name, () => all().findLast((drawn) => isCalled(drawn, [name])));

  /** Closes a hint that covers the screen, as a user would. Returns whether there was a hint. */
  async function closeTip() {
    const tip = all().findLast((drawn) => isCalled(drawn, tips));
    if (!tip || (await tap(tip, screen())) !== undefined) return false;
    await settle();
    return true;
  }

  /** Taps a view. If another view covers it, returns that view, or null if there is none. */
  async function reach(view: Drawn): Promise<Drawn | null | undefined> {
    const other = await tap(view, screen());
    if (other !== undefined) return (await closeTip()) ? reach(view) : other;
    await settle();
    return undefined;
  }

  async function press(target: string | Drawn) {
    if (typeof target === 'string') walk.place += `, ${target}`;
    let other: Drawn | null | undefined;
    const isReached = async () => {
      const view = typeof target === 'string' ? await find(target) : target;
      // If another screen still covers the view, a user would go back to the first screen.
      if (rests > 100 && !screen().places.has(viewsAround(view)[0].stateNode)) NavigationStack.navigator!.popToTop();
      other = await reach(view);
      return other === undefined;
    };
    const name = typeof target === 'string' ? target : nameOf(target);
    await until(name, isReached).catch((failure) => {
      throw other ? new Error(`In place of ${name} the finger reaches ${describe(other)}`) : failure;
    });
  }

  /** Focuses the text field of this name, and returns it. */
  async function enter(name: string): Promise<Field> {
    const view = await find(name);
    const field = view.return!.stateNode as Field;
    await until(`${name} to take typing`, () => field.props.editable !== false);
    await press(view);
    field.enter();
    await settle();
    return field;
  }

  live().catch((failure) => fail(String(failure)));
  await settle();
  return {
    ...service,
    all,
    find,
    press,
    /** Pinches a view with two fingers. The second one touches the screen `below` points lower than the first. */
    async pinch(target: Drawn, scale: number, below = 0) {
      await settle();
      const isTaken = async () => pinch(target, scale, below, screen()) || ((await closeTip()) && false);
      await until(`two fingers on ${describe(target)}`, isTaken);
      await settle();
    },
    async write(name: string, text: string) {
      await (await enter(name)).type(text, settle);
    },
    async erase(name: string) {
      (await enter(name)).erase();
      await settle();
    },
    async closeKeyboard() {
      closeKeyboard();
      await settle();
    },
    /** Opens a screen on top of the home screen and checks it. If it redirects to another screen, checks that one. */
    async open(route: string, params?: object) {
      walk.place = route;
      const openScreens = () => NavigationStack.navigator!.openScreens();
      Siblings.destroy();
      if (openScreens().length > 1) {
        NavigationStack.navigator!.popToTop();
        // Without this pause, views of the previous screen could be found instead of those of the new screen.
        await settle();
      }
      NavigationStack.navigator!.push(route as never, params as never);
      await until(`something on ${route}`, () => {
        const inFront = openScreens().at(-1);
        const isShown = ({ memoizedProps: props }: Drawn) => props?.isScene && props.routeName === inFront;
        return all().some((drawn) => isShown(drawn) && wordsIn(drawn));
      });
      await settle();
      for (const words of unseenTexts(screen().places))
        fail(`The text "${words}" is invisible, because its box has no height`);
      await raiseKeyboard();
    },
    /** Opens an editor and returns its workbench. */
    async openEditor<Bench extends Workbench>(route: 'photoEditorIndex' | 'photoWorking', params: object) {
      await this.open(route, params);
      const isAround = ({ memoizedProps }: Drawn) => typeof memoizedProps?.value?.openPanel === 'function';
      return (await until('the workbench', () => all().findLast(isAround))).memoizedProps.value as Bench;
    },
    /**
     * Presses every selectable or expandable element in the component of this name, except those that an opened panel
     * covers.
     */
    async pressEach(component: string, state: 'aria-selected' | 'aria-expanded') {
      await settle();
      const find = () => {
        const area = all().findLast(({ type }) => (type as { name?: string } | null)?.name === component);
        return within(area?.child ?? null).filter((each) => isView(each) && each.memoizedProps[state] !== undefined);
      };
      const pressAll = async () => {
        const others = [];
        for (let index = 0; index < find().length; index++) {
          others.push(await reach(find()[index]));
          if (Siblings.hasSiblings()) Siblings.destroy();
        }
        return others.length === 0 || others.includes(undefined);
      };
      await until(`something to press in ${component}`, pressAll);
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
