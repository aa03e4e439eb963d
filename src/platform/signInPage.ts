import { getRandomValues } from 'expo-crypto';

import type { OutsideSignIn } from './contracts';
import { deployment } from './deployment';
import { nativeLog } from './nativeLog';

/**
 * Signs in with a page of the service, because the app doesn't contain the sign-in SDKs of other companies. On this
 * page the user can accept, decline, or simulate a failure of the company's service. `ask` opens the page and resolves
 * with its result.
 */
export const signInBy =
  (ask: (address: string) => Promise<Record<string, string>>): OutsideSignIn =>
  async (company) => {
    nativeLog.record('sign-in', company);
    const state = getRandomValues(new Uint8Array(16)).join('-');
    const told = await ask(`${deployment.get('siteHost')}/sign-in.html?${new URLSearchParams({ company, state })}`);
    // A result with a different `state` belongs to another request, and could be somebody else's account. Older servers
    // only return a `proof` for WeChat, and the account later in exchange for it.
    if (told.state !== state || !(told.openid || told.proof))
      throw new Error('The company has not confirmed an account');
    const { proof, openid, unionid, username, avatar } = told;
    return { openid_type: company, proof, openid, unionid, username, avatar };
  };
