jest.mock('./AppRoot', () => ({ AppRoot: () => null }));

it('goes on after an error in a tap or a timer, which phones call fatal', async () => {
  const tell = jest.fn();
  ErrorUtils.setGlobalHandler(tell);
  // A release build.
  Object.assign(globalThis, { __DEV__: false, navigator: {} });
  await import('../../index');
  const error = new Error('in a tap');
  ErrorUtils.getGlobalHandler()(error, true);
  expect(tell.mock.calls).toEqual([[error, false]]);
});
