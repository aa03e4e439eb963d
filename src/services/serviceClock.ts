/**
 * The service refuses a request that was made long ago, which somebody may have recorded. A phone whose
 * clock is wrong makes all of its requests long ago: the service then says what time it is.
 */
import type { HttpAnswer, HttpOptions } from '@/platform/contracts';
import { http } from '@/platform/http';

/** Milliseconds that the phone is behind. */
let behind = 0;

/** Now, as the service has it. */
export const serviceTime = () => Date.now() + behind;

/** Posts a request that `seal` makes, and makes it anew when the first one bore a wrong time. */
export async function postSealed(url: string, seal: () => string, options: HttpOptions): Promise<HttpAnswer> {
  const answer = await http.post(url, seal(), options);
  const time = Number(answer.headers['x-service-time']);
  if (!time) return answer;
  behind = time - Date.now();
  return http.post(url, seal(), options);
}
