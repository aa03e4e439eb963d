import { ask } from '@/models/ask';
import { Siblings } from '@/services/Siblings';

import { CaptchaDialog, type CaptchaProof } from './CaptchaDialog';

/** Undefined when the user leaves without reading the picture. */
const solveCaptcha = (mobile: string) =>
  new Promise<CaptchaProof | undefined>((resolve) => Siblings.show(<CaptchaDialog mobile={mobile} onEnd={resolve} />));

/**
 * Has a code sent by SMS, after a picture check when the server wants one. The answer's `timeCheck` says
 * in how many seconds the next code may be asked for; there is no answer when the user gave up.
 */
export async function requestCode(
  url: string,
  mobile: string,
  type?: 'change-mobile',
): Promise<{ timeCheck?: number } | undefined> {
  const send = (proof?: CaptchaProof) => ask(url, { mobile, type, ...proof });
  try {
    return await send();
  } catch (failure: any) {
    // Servers ask for it in words alone.
    if (!/图形验证/.test(failure?.message)) throw failure;
  }
  const proof = await solveCaptcha(mobile);
  return proof && send(proof);
}
