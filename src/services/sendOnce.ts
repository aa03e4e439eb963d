/**
 * Sends requests that must not be carried out twice. Each has an id, by which the service recognises a repeated
 * request. The id is stored until the service has responded, even if the app is closed meanwhile.
 */
import { alerts } from '@/platform/alerts';
import { serviceTime } from '@/platform/clock';
import { HttpError } from '@/platform/failures';
import { uniqueName } from '@/platform/fileNames';
import { network } from '@/platform/network';

import { jsonStore } from './jsonStore';
import { isAnswered } from './openReply';

interface Sending {
  sendId: string;
  userId: number;
  content: string;
  /** When the first attempt started, in milliseconds. */
  begun: number;
}

const key = 'unanswered';

/**
 * Milliseconds after which the same content counts as a new request, because the user probably wants to send it again.
 */
const longest = 24 * 60 * 60 * 1000;

/** The requests that have no response yet, as stored on the device. If local storage fails, this list replaces it. */
let unanswered: Sending[] = [];

async function change(step: (known: Sending[]) => Sending[]): Promise<void> {
  unanswered = await jsonStore.update<Sending[]>(key, (stored) => step(stored ?? [])).catch(() => step(unanswered));
}

/** Returns the content of the user's last request without a response for which `isSought` returns true. */
export async function findUnanswered<Given extends object>(isSought: (given: Given) => boolean) {
  const known = await jsonStore.get<Sending[]>(key).catch(() => unanswered);
  const own = (known ?? []).filter(({ userId }) => userId === User.user_id);
  return own.map(({ content }): Given => JSON.parse(content)).findLast(isSought);
}

/** The question that the user sees before a request is repeated that may have been carried out already. */
export interface RepeatQuestion {
  title: string;
  text: string;
  /** The label of the button that repeats the request. */
  repeat: string;
}

const ofWords: RepeatQuestion = {
  title: '可能已经发出去了',
  text: '上次没有收到答复。可以先看看是不是已经在那里了，以免重复',
  repeat: '再次发送',
};

/**
 * Returns whether a request may be repeated. Servers that recognise repeated requests by their id carry them out only
 * once. With other servers the user has to decide.
 */
export const mayRepeat = async ({ title, text, repeat }: RepeatQuestion) =>
  User.knowsPublications === true ||
  new Promise<boolean>((resolve) =>
    alerts.show(title, text, [
      { text: '取消', onPress: () => resolve(false) },
      { text: repeat, onPress: () => resolve(true) },
    ]),
  );

/** Thrown if a request isn't repeated, or no longer matters to the user. Forms show no error message then. */
export class NotRepeated extends Error {}

/**
 * Sends a request with a new id, or with the id of an earlier attempt with the same content whose response was lost.
 */
export async function sendOnce<Reply>(
  given: object,
  send: (sendId: string) => Promise<Reply>,
  question = ofWords,
): Promise<Reply> {
  const content = JSON.stringify(given);
  const own: Sending = { sendId: uniqueName(), userId: User.user_id, content, begun: serviceTime() };
  const isConnected = await network.isConnected().catch(() => true);
  let sending = own;
  await change((known) => {
    const recent = known.filter(({ begun }) => begun > own.begun - longest);
    // The earlier attempt may still be running: if the user leaves a form while it is being sent, the next form
    // contains the same text.
    sending = recent.find((each) => each.content === content && each.userId === own.userId) ?? own;
    return sending === own ? [...recent, own] : recent;
  });
  const { sendId } = sending;
  if (sending !== own && !(await mayRepeat(question))) throw new NotRepeated();
  const forget = () => void change((known) => known.filter((each) => each.sendId !== sendId));
  const reply = await send(sendId).catch((failure) => {
    const hasStayed = !isConnected && failure instanceof HttpError && failure.code === 'NETWORK';
    // A refusal doesn't mean that an earlier attempt has failed, unless the reason is that the content already exists.
    if ((isAnswered(failure) || hasStayed) && (sending === own || failure.isThere)) forget();
    throw failure;
  });
  forget();
  return reply;
}

/** Deletes the user's requests without a response when the user signs out, so that nobody else can read them. */
export function forgetUnanswered(): Promise<void> {
  const { user_id } = User;
  return change((known) => known.filter(({ userId }) => userId !== user_id));
}
