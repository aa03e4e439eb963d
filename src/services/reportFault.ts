import { Constants } from './Constants';
import { API } from './endpoints';
import { Post } from './Post';

/** Reports a problem to the service that the user can't solve, such as an error or a faulty record. */
export function reportFault(fault: object & { message?: string }, step: string): void {
  // `JSON.stringify` omits the message of an `Error`.
  const record = JSON.stringify({ ...fault, message: fault.message });
  const error = [record, Constants.bundle_version, step].join('\t');
  Post.post({ url: API.error, data: { error }, alertOnError: false }).catch(() => undefined);
}
