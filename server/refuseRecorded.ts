/**
 * Whoever records a request can't use it again: each is taken once, and not long after it was made. The refusal
 * says what time it is, and the app then asks anew, be it that its clock is wrong or that the line has brought
 * the same request twice. What must be there only once has a name by which it is known (`sendOnce`).
 */
import type { FastifyReply } from 'fastify';

import { Refusal, type Service } from './contracts';
import type { OpenedRequest } from './envelope';

/** Seconds. So long a photo may be on its way. */
const longestWay = 600;

export function refuseRecorded(service: Pick<Service, 'now'>) {
  /** Signatures, each kept for as long as its request would be taken. */
  let [recent, earlier] = [new Set<string>(), new Set<string>()];
  let since = service.now();
  /** What was made before may have been taken then; nothing is taken before it was made, so it can't seem newer. */
  let started = since;

  return ({ madeAt, signature }: OpenedRequest, reply: FastifyReply): void => {
    const now = service.now();
    if (now - since > longestWay) [recent, earlier, since] = [new Set(), recent, now];
    // This machine's own clock may have been put back.
    started = Math.min(started, now);
    const made = Math.floor(madeAt / 1000);
    const isTimely = made >= Math.max(started, now - longestWay) && made <= now;
    if (isTimely && !recent.has(signature) && !earlier.has(signature)) return void recent.add(signature);
    reply.header('X-Service-Time', now * 1000);
    throw new Refusal(isTimely ? '请求重复了，请重试' : '手机的时间不对，请校准后重试');
  };
}
