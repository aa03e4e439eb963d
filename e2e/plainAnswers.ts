import type { BrowserContext } from 'playwright-core';

import { decrypt } from '@/services/cipher';

import type { ReplyData, Service } from '../server/contracts';
import { api } from '../server/endpoints';
import { sealReply } from '../server/envelope';

const { moodWall, users, vellumora } = api;
const signIn = ['user', 'newUser', 'requireSetUsername', 'subject', 'message'];

/** The fields that the company's servers return, by path, for endpoints where the local service returns more. */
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
/** The additional fields of rejected requests. */
const toldOfRefusal = ['message', 'timeCheck', 'noMoreData'];

interface Answer {
  path: string;
  /** "success", or the kind of error that the service reports. */
  result: string;
  fields: ReplyData;
}

/** Changes the service's responses to one browser window, for all paths for which `isMeant` returns true. */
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

/**
 * Removes all fields from the responses that only the local service returns. Tests that pass this way prove that the
 * app works with the company's servers, too.
 */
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
