import { visit } from './phoneBrowser';
import { signInBy } from './signInPage';

export const outsideSignIn = signInBy(async (address) =>
  Object.fromEntries((await visit(address, 'quillet://signed-in')) ?? []),
);
