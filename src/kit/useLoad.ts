import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useUserId } from '@/models/useRecords';

interface Answer<Value> {
  question: string | number;
  /** The user for whom the value was loaded, or 0 for a guest. */
  userId: number;
  value?: Value;
  hasFailed?: boolean;
}

/**
 * Loads the data of a screen when it opens, and again whenever `question` or the signed-in user changes. Only the
 * response to the latest request counts. The previous value stays visible while the same data is loaded again, for
 * example when a guest signs in, because some data is only available to signed-in users. When a signed-in user signs
 * out or changes, the value is discarded. Lists have `usePagedList`.
 *
 *     const { value: works, isLoading, hasFailed, reload } = useLoad(() => Works.getWorks(id), id);
 */
export function useLoad<Value>(load: () => Promise<Value>, question: string | number = '') {
  const [answer, setAnswer] = useState<Answer<Value>>();
  const [again, setAgain] = useState<'reload' | 'refresh'>();
  const lastTurn = useRef(0);
  const userId = useUserId();
  const isForOthers = (known: Answer<Value>) => known.userId > 0 && known.userId !== userId;

  /** With `keepsValue`, a failure changes nothing, and the user continues to see the previous value. */
  async function ask(keepsValue = false) {
    const turn = ++lastTurn.current;
    const loaded = await load().then(
      (value) => ({ value, hasFailed: false }),
      () => ({ hasFailed: true }),
    );
    if (turn !== lastTurn.current) return;
    setAgain(undefined);
    if (keepsValue && loaded.hasFailed) return;
    setAnswer((known) => ({
      ...(known?.question === question && !isForOthers(known) && { value: known.value }),
      question,
      userId,
      ...loaded,
    }));
  }

  const last = useRef<{ question: string | number; userId: number }>(null);
  const follow = useEffectEvent(() => {
    const before = last.current;
    last.current = { question, userId };
    // What a guest has loaded is still valid after signing in, and better than an error message.
    const isKnown = answer?.question === question && answer.value != null && !isForOthers(answer);
    if (before?.userId !== userId || before.question !== question) void ask(isKnown);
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
    /** True after a pull to refresh, for which the list shows its own loading indicator. */
    isRefreshing: again === 'refresh',
    reload: () => askAgain('reload'),
    refresh: () => askAgain('refresh'),
  };
}
