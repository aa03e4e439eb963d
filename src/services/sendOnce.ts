/**
 * What must be there only once goes out under a name, by which the service knows it when it comes again. The name is
 * kept until the server has answered, also while the app is closed.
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
  /** Milliseconds. */
  begun: number;
}

const key = 'unanswered';

/** Whoever says the same thing a day later means it. */
const longest = 24 * 60 * 60 * 1000;

/** As the store has them, or would have them if it could. */
let unanswered: Sending[] = [];

async function change(step: (known: Sending[]) => Sending[]): Promise<void> {
  unanswered = await jsonStore.update<Sending[]>(key, (stored) => step(stored ?? [])).catch(() => step(unanswered));
}

/** What went out and has no answer yet, and for which `isSought` holds. */
export async function findUnanswered<Given extends object>(isSought: (given: Given) => boolean) {
  const known = await jsonStore.get<Sending[]>(key).catch(() => unanswered);
  const own = (known ?? []).filter(({ userId }) => userId === User.user_id);
  return own.map(({ content }): Given => JSON.parse(content)).findLast(isSought);
}

/** Asked before something goes out again that may be there already. */
export interface RepeatQuestion {
  title: string;
  text: string;
  /** The button that sends it. */
  repeat: string;
}

const ofWords: RepeatQuestion = {
  title: '可能已经发出去了',
  text: '上次没有收到答复。可以先看看是不是已经在那里了，以免重复',
  repeat: '再次发送',
};

/** A server that knows the names of requests takes nothing twice. With others only the user can decide. */
export const mayRepeat = async ({ title, text, repeat }: RepeatQuestion) =>
  User.knowsPublications === true ||
  new Promise<boolean>((resolve) =>
    alerts.show(title, text, [
      { text: '取消', onPress: () => resolve(false) },
      { text: repeat, onPress: () => resolve(true) },
    ]),
  );

/** The user doesn't want to send it again, and needs no word about it. */
export class NotRepeated extends Error {}

/** Sends something under a name of its own, or under that of an earlier try whose answer was lost. */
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
    // Also while the first try is on its way: whoever leaves its form finds the words in the next one.
    sending = recent.find((each) => each.content === content && each.userId === own.userId) ?? own;
    return sending === own ? [...recent, own] : recent;
  });
  const { sendId } = sending;
  if (sending !== own && !(await mayRepeat(question))) throw new NotRepeated();
  const forget = () => void change((known) => known.filter((each) => each.sendId !== sendId));
  const reply = await send(sendId).catch((failure) => {
    const hasStayed = !isConnected && failure instanceof HttpError && failure.code === 'NETWORK';
    // A refusal says nothing of an earlier try, unless that is its reason.
    if ((isAnswered(failure) || hasStayed) && (sending === own || failure.isThere)) forget();
    throw failure;
  });
  forget();
  return reply;
}

/** They are nobody else's business. */
export function forgetUnanswered(): Promise<void> {
  const { user_id } = User;
  return change((known) => known.filter(({ userId }) => userId !== user_id));
}
