import type { System } from '@/platform/contracts';

function constantsOn(machine: Partial<System>, windowHeight: number): typeof import('./Constants').Constants {
  const size = () => ({ width: 390, height: windowHeight });
  let loaded!: typeof import('./Constants');
  jest.isolateModules(() => {
    jest.doMock('@/platform/system', () => ({
      system: { pixelRatio: 2, androidStatusBarHeight: 24, windowSize: size, screenSize: size, ...machine },
    }));
    loaded = jest.requireActual('./Constants');
  });
  return loaded.Constants;
}

test.each<[string, Partial<System>, number, [navBar: number, statusBar: number, isOldAndroid: boolean]]>([
  ['Android 20', { os: 'android', apiLevel: 20 }, 800, [46, 0, true]],
  ['Android 21', { os: 'android', apiLevel: 21 }, 800, [64, 20, false]],
  ['an iPhone with a notch', { os: 'ios', apiLevel: 0 }, 844, [76, 20, false]],
  ['an iPhone without one', { os: 'ios', apiLevel: 0 }, 667, [64, 20, false]],
])('uses the right heights of bars on %s', (_name, machine, height, [navBar, statusBar, isOldAndroid]) => {
  expect(constantsOn(machine, height)).toMatchObject({
    navBarHeight: navBar,
    statusBarHeight: statusBar,
    isOldAndroid,
    contentHeight: height - navBar,
    contentHeightWithoutStatusBar: height - navBar + statusBar,
  });
});
