import { useEffect, useRef, useState } from 'react';

import { useAppEvent } from '@/kit/useAppEvent';
import { useUserId } from '@/models/useRecords';
import { elapsed } from '@/platform/clock';
import { system } from '@/platform/system';
import { unsentTexts } from '@/services/unsentTexts';

/**
 * How long iOS can take to correct the last word of a text after the keyboard has been closed, in milliseconds. If the
 * text has been sent, this isn't the beginning of the next one.
 */
const CORRECTION = 100;

const isEmpty = (text: string | object) => !Object.values(text).some((part) => part && typeof part === 'string');

/** Returns the text as this form stores it. Message bars, which share the text of some forms, store a `Draft`. */
const withoutMarks = (kept: any) => kept?.text ?? kept;

/**
 * The text of a form, which is stored under `name` until it has been sent. It is restored after the user has left the
 * screen, reloaded the page or signed in. A form with several text fields has a record of strings as its text, which
 * can also contain choices that belong to the text. If `name` is undefined, nothing is stored.
 */
export function useUnsentText<Text extends string | object = string>(name: string | undefined, first = '' as Text) {
  const userId = useUserId();
  const kept = (): Text => (name && withoutMarks(unsentTexts.get(name))) || first;
  const [written, setWritten] = useState<{ userId: number; text: Text; sent?: Text }>(() => ({ userId, text: kept() }));
  // If another user signs in while the screen is open, the form must show the text of that user.
  if (name && written.userId !== userId) setWritten({ userId, text: kept() });

  const [sentCount, setSentCount] = useState(0);
  useAppEvent('text-sent', (field) => void (field === name && setSentCount(sentCount + 1)));
  useEffect(() => {
    if (!name) return;
    void unsentTexts.restore(name).then((stored) => {
      const text = withoutMarks(stored);
      if (text) setWritten((now) => (now.userId === userId && !isEmpty(now.text) ? now : { userId, text }));
    });
  }, [name, userId, sentCount]);

  const sentAt = useRef(-CORRECTION);
  function write(text: Text) {
    if (system.os === 'ios' && elapsed() - sentAt.current < CORRECTION) return;
    setWritten({ userId, text });
    if (name) unsentTexts.set(name, isEmpty(text) ? undefined : text);
  }

  /** Sends the text with `request`, and clears the form for the next text. If the request fails, the text comes back. */
  function send<Result>(request: () => Promise<Result>): Promise<Result> {
    if (!name) return request();
    const { text } = written;
    sentAt.current = elapsed();
    setWritten({ userId, text: first, sent: text });
    return unsentTexts.send(name, text, request);
  }

  return { text: written.text, sent: written.sent, write, send };
}
