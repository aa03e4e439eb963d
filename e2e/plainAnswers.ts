import type { BrowserContext } from 'playwright-core';

import { decrypt } from '@/services/cipher';

import type { ReplyData, Service } from '../server/contracts';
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

interface Answer {
  path: string;
  /** "success", or a refusal. */
  result: string;
  fields: ReplyData;
}

/** This window gets other answers than the service gives, at the addresses that `isMeant` names. */
export const changeAnswers = (
  context: BrowserContext,
  { settings }: Service,
  isMeant: (path: string) => boolean,
  change: (answer: Answer) => ReplyData,
) =>
  context.route(
    ({ pathname }) => isMeant(pathname),
    async (route) => {
      const response = await route.fetch();
      const { result, response: sealed } = await response.json();
      const fields = JSON.parse(decrypt(sealed, settings.aesKey));
      const changed = change({ path: new URL(response.url()).pathname, result, fields });
      await route.fulfill({ response, json: sealReply(result, changed, settings) });
    },
  );

/** This window gets the answers of the company's servers: whoever passes here counts on no more. */
export const answerPlainly = (context: BrowserContext, service: Service) =>
  changeAnswers(
    context,
    service,
    (path) => path in told,
    ({ path, result, fields }) => {
      const known = result === 'success' ? told[path] : toldOfRefusal;
      return Object.fromEntries(Object.entries(fields).filter(([name]) => known.includes(name)));
    },
  );
