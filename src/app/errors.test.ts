// Installs a recording error handler before the entry module loads, then checks that a fatal error
// reaches that handler marked as not fatal.
jest.mock('./AppRoot', () => ({ AppRoot: () => null }));

it('continues after an uncaught error in a tap or a timer, which React Native reports as fatal', async () => {
  const tell = jest.fn();
  ErrorUtils.setGlobalHandler(tell);
  // Simulates a release build.
  Object.assign(globalThis, { __DEV__: false, navigator: {} });
  await import('../../index');
  const error = new Error('in a tap');
  ErrorUtils.getGlobalHandler()(error, true);
  expect(tell.mock.calls).toEqual([[error, false]]);
});
