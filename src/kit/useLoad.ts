import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useUserId } from '@/models/useRecords';

interface Answer<Value> {
  question: string | number;
  /** Whom it was loaded for. */
  userId: number;
  value?: Value;
  hasFailed?: boolean;
}

/**
 * Loads what a screen shows when it opens, and anew whenever `question` changes. Only the last answer counts,
 * and what was loaded stays while the same is asked again, as when a guest signs in: some of it is only there for people
 * who are known, or says what they like. When the signed-in person leaves, it goes. Lists have `usePagedList`.
 *
 *     const { value: works, isLoading, hasFailed, reload } = useLoad(() => Works.getWorks(id), id);
 */
export function useLoad<Value>(load: () => Promise<Value>, question: string | number = '') {
  const [answer, setAnswer] = useState<Answer<Value>>();
  const [again, setAgain] = useState<'reload' | 'refresh'>();
  const lastTurn = useRef(0);
  const userId = useUserId();
  const isForOthers = (known: Answer<Value>) => known.userId > 0 && known.userId !== userId;

  async function ask() {
    const turn = ++lastTurn.current;
    const loaded = await load().then(
      (value) => ({ value }),
      () => ({ hasFailed: true }),
    );
    if (turn !== lastTurn.current) return;
    setAnswer((known) => ({
      ...(known?.question === question && !isForOthers(known) && { value: known.value }),
      question,
      userId,
      ...loaded,
    }));
    setAgain(undefined);
  }

  const last = useRef<{ question: string | number; userId: number }>(null);
  const follow = useEffectEvent(() => {
    const before = last.current;
    last.current = { question, userId };
    if (before?.userId !== userId || before.question !== question) void ask();
  });
  useEffect(() => follow(), [question, userId]);

  function askAgain(how: 'reload' | 'refresh') {
    setAgain(how);
    void ask();
  }

  const isAnswered = answer?.question === question && !isForOthers(answer);
  return {
    value: isAnswered ? answer.value : undefined,
    hasFailed: isAnswered && !again && answer.hasFailed === true,
    isLoading: !isAnswered || again !== undefined,
    /** The user has pulled for it, which the list shows by itself. */
    isRefreshing: again === 'refresh',
    reload: () => askAgain('reload'),
    refresh: () => askAgain('refresh'),
  };
}
