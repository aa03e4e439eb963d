import { ask } from '@/models/ask';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { CaptchaDialog, type CaptchaProof } from './CaptchaDialog';

/** Asks the user to solve a captcha. Resolves with undefined if the user closes the dialog. */
const solveCaptcha = (mobile: string) =>
  new Promise<CaptchaProof | undefined>((resolve) => Siblings.show(<CaptchaDialog mobile={mobile} onEnd={resolve} />));

/**
 * Requests an SMS code. If the server requires a captcha, the user has to solve it first. `timeCheck` in the response
 * is the number of seconds until the next code can be requested. Resolves with undefined if the user cancels the
 * captcha, or has left the form before it appears, or if `isWanted` returns false by then.
 */
export async function requestCode(
  url: string,
  mobile: string,
  type?: 'change-mobile',
  isWanted = () => true,
): Promise<{ timeCheck?: number } | undefined> {
  const form = new Navigator();
  const send = (proof?: CaptchaProof) => ask(url, { mobile, type, ...proof });
  try {
    return await send();
  } catch (failure: any) {
    // There is no error code for a missing captcha, so the error message has to be checked.
    if (!/图形验证/.test(failure?.message)) throw failure;
  }
  const proof = form.isVisible() && isWanted() && (await solveCaptcha(mobile));
  return proof ? send(proof) : undefined;
}
