/**
 * Protects against replay attacks: each request is accepted only once, and only for a short time after it was created.
 * The refusal includes the service's time. The app then sends a new request, whether its clock was wrong or the network
 * had delivered the same request twice. Requests that must not run twice have an id of their own (`sendOnce`).
 */
import type { FastifyReply } from 'fastify';

import { Refusal, type Service } from './contracts';
import type { OpenedRequest } from './envelope';

/** The maximum age of a request, in seconds. Uploading a photo over a slow connection can take this long. */
const longestWay = 600;

export function refuseRecorded(service: Pick<Service, 'now'>) {
  /** The signatures of accepted requests, each stored for at least as long as the request would be accepted again. */
  let [recent, earlier] = [new Set<string>(), new Set<string>()];
  let since = service.now();
  /**
   * The start time of the service. Older requests are refused, because they may have been accepted before the restart,
   * when their signatures were lost.
   */
  let started = since;

  return ({ madeAt, signature }: OpenedRequest, reply: FastifyReply): void => {
    const now = service.now();
    if (now - since > longestWay) [recent, earlier, since] = [new Set(), recent, now];
    // If the clock of this computer has been set back, new requests would seem older than the start of the service and
    // be refused.
    started = Math.min(started, now);
    const made = Math.floor(madeAt / 1000);
    const isTimely = made >= Math.max(started, now - longestWay) && made <= now;
    if (isTimely && !recent.has(signature) && !earlier.has(signature)) return void recent.add(signature);
    reply.header('X-Service-Time', now * 1000);
    throw new Refusal(isTimely ? '请求重复了，请重试' : '手机的时间不对，请校准后重试');
  };
}
