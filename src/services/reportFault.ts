import { Constants } from './Constants';
import { API } from './endpoints';
import { Post } from './Post';

/** Tells the service of what nobody at the phone can mend: an error, or a record with a fault in it. */
export function reportFault(fault: object & { message?: string }, step: string): void {
  // An error's own message is left out of its JSON.
  const record = JSON.stringify({ ...fault, message: fault.message });
  const error = [record, Constants.bundle_version, step].join('\t');
  Post.post({ url: API.error, data: { error }, alertOnError: false }).catch(() => undefined);
}
