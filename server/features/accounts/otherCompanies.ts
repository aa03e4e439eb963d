/**
 * Simulates signing in with an account at another company. The web page `pages/sign-in.html` asks the owner of the
 * account for permission. The service then issues a signed proof of the account, as the company would.
 */
import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto';

import type { FastifyInstance } from 'fastify';

import type { ThirdPartyProfile } from '@/api/account';
import { beginningOf } from '@/services/characters';

import type { Service } from '../../contracts';
import { text, visibleName } from '../../input';

export type OutsideAccount = Omit<ThirdPartyProfile, 'proof'>;

const companies: readonly string[] = ['wechat', 'qq', 'weibo', 'apple'] satisfies OutsideAccount['openid_type'][];

/** The lifetime of a proof, in seconds. Long enough to enter a mobile number and to wait for its code. */
const proofLife = 1800;

const key = randomBytes(32);
const sign = (told: string) => createHmac('sha256', key).update(told).digest();

function makeProof(account: OutsideAccount, now: number): string {
  const told = Buffer.from(JSON.stringify({ ...account, until: now + proofLife })).toString('base64url');
  return `${told}.${sign(told).toString('base64url')}`;
}

/** Returns the account that a proof was issued for; undefined if the proof is forged or expired. */
export function readProof(proof: unknown, now: number): OutsideAccount | undefined {
  const [told, signature = ''] = text(proof).split('.');
  const given = Buffer.from(signature, 'base64url');
  const right = sign(told);
  if (given.length !== right.length || !timingSafeEqual(given, right)) return undefined;
  const { until, ...account } = JSON.parse(Buffer.from(told, 'base64url').toString());
  return until > now ? account : undefined;
}

const idOf = (...parts: string[]) => createHash('sha256').update(parts.join(' ')).digest('hex').slice(0, 28);

/**
 * Registers the route that issues proofs. Its parameter `account` is a secret that the page `sign-in.html` stores on
 * the device, and which identifies the account.
 */
export function serveCompanies(app: FastifyInstance, { now }: Service): void {
  app.post<{ Params: { company: string }; Querystring: { account?: unknown; username?: unknown } }>(
    '/other-companies/:company/agree',
    ({ params: { company }, query }, reply) => {
      const owner = text(query.account);
      if (!companies.includes(company) || owner.length < 32) return reply.code(400).send({});
      const account: OutsideAccount = {
        openid_type: company as OutsideAccount['openid_type'],
        openid: idOf(company, owner),
        ...((company === 'wechat' || company === 'qq') && { unionid: idOf(company, 'union', owner) }),
        username: beginningOf(visibleName(query.username), 30),
        avatar: '',
      };
      return reply.send({ ...account, proof: makeProof(account, now()) });
    },
  );
}
