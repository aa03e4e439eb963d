import { Constants } from './Constants';
import { API } from './endpoints';
import { Post } from './Post';

type Fault = object & { message?: string; stack?: string };

/** How many lines of a stack are reported. */
const mostLines = 10;

/** Removes the folders from the URL or path of the script in a line such as "at name (https://host/app/main.js:1:23)". */
const withoutFolders = (line: string) =>
  line
    .split(/([ (@])/)
    .map((part) => part.slice(part.lastIndexOf('/') + 1))
    .join('');

/** Returns the functions in which an error arose, without its message, which some engines repeat in the stack. */
function readStack({ message = '', stack }: Fault): string | undefined {
  const lines = stack?.replace(message, '').match(/^.*:\d+:\d+\)?$/gm);
  return lines
    ?.slice(0, mostLines)
    .map((line) => withoutFolders(line.trim()))
    .join('\n');
}

/** Reports a problem to the service that the user can't solve, such as an error or a faulty record. */
export function reportFault(fault: Fault, step: string): void {
  // `JSON.stringify` omits the message and the stack of an `Error`. The message comes first, because servers cut long
  // reports.
  const record = JSON.stringify({ message: fault.message, ...fault, stack: readStack(fault) });
  const error = [record, Constants.bundle_version, step].join('\t');
  Post.post({ url: API.error, data: { error }, alertOnError: false }).catch(() => undefined);
}
