import { openAuthSessionAsync } from 'expo-web-browser';

import { signInBy } from './signInPage';

/** The page leads here when it is done. */
const wayBack = 'quillet://signed-in';

export const outsideSignIn = signInBy(async (address) => {
  const outcome = await openAuthSessionAsync(`${address}&back=${encodeURIComponent(wayBack)}`, wayBack);
  return outcome.type === 'success' ? Object.fromEntries(new URL(outcome.url).searchParams) : {};
});
