import { getRandomValues } from 'expo-crypto';

import type { OutsideSignIn } from './contracts';
import { deployment } from './deployment';
import { nativeLog } from './nativeLog';

/**
 * The sign-in kits of other companies can't be had here. In their place the server has a page where the user agrees,
 * refuses, or has the company fail. `ask` shows it, and answers what it tells.
 */
export const signInBy =
  (ask: (address: string) => Promise<Record<string, string>>): OutsideSignIn =>
  async (company) => {
    nativeLog.record('sign-in', company);
    const state = getRandomValues(new Uint8Array(16)).join('-');
    const told = await ask(`${deployment.get('siteHost')}/sign-in.html?${new URLSearchParams({ company, state })}`);
    // An answer to another question is somebody else's account. Older servers tell of WeChat's when they have the proof.
    if (told.state !== state || !(told.openid || told.proof))
      throw new Error('The company has not vouched for anybody');
    const { proof, openid, unionid, username, avatar } = told;
    return { openid_type: company, proof, openid, unionid, username, avatar };
  };
