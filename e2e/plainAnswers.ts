import type { BrowserContext } from 'playwright-core';

import { decrypt } from '@/services/cipher';

import type { Service } from '../server/contracts';
import { api } from '../server/endpoints';
import { sealReply } from '../server/envelope';

const { moodWall, users, vellumora } = api;
const signIn = ['user', 'newUser', 'requireSetUsername', 'subject', 'message'];

/** By address: all that the company's servers answer, where the local service tells more. */
const told: Record<string, string[]> = {
  [api.worksCommentPost]: [],
  [api.loginThirdParty]: signIn,
  [api.feedback]: [],
  [api.addToBlacklist]: ['blacklists'],
  [api.removeFromBlacklist]: [],
  [users.changeCover]: [],
  [users.tipResult]: ['order'],
  [users.donateResult]: ['order'],
  [moodWall.postComment]: [],
  [vellumora.postWorks]: [],
  [vellumora.postComment]: [],
  [vellumora.comments]: ['result'],
};
/** And what a refusal says. */
const toldOfRefusal = ['message', 'timeCheck', 'noMoreData'];

/** This window gets the answers of the company's servers: whoever passes here counts on no more. */
export const answerPlainly = (context: BrowserContext, { settings }: Service) =>
  context.route(
    ({ pathname }) => pathname in told,
    async (route) => {
      const response = await route.fetch();
      const sealed = await response.json();
      const known = sealed.result === 'success' ? told[new URL(response.url()).pathname] : toldOfRefusal;
      const answer = Object.entries(JSON.parse(decrypt(sealed.response, settings.aesKey)));
      const plain = Object.fromEntries(answer.filter(([name]) => known.includes(name)));
      await route.fulfill({ response, json: sealReply(sealed.result, plain, settings) });
    },
  );
