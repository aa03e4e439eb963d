import { useEffect, useEffectEvent, useRef, useState } from 'react';

interface Answer<Value> {
  question: string | number;
  value?: Value;
  hasFailed?: boolean;
}

/**
 * Loads what a screen shows when it opens, and anew whenever `question` changes. Only the last answer counts,
 * and what was loaded stays while the same is asked again. Lists have `usePagedList`.
 *
 *     const { value: works, isLoading, hasFailed, reload } = useLoad(() => Works.getWorks(id), id);
 */
export function useLoad<Value>(load: () => Promise<Value>, question: string | number = '') {
  const [answer, setAnswer] = useState<Answer<Value>>();
  const [again, setAgain] = useState<'reload' | 'refresh'>();
  const lastTurn = useRef(0);

  async function ask() {
    const turn = ++lastTurn.current;
    const loaded = await load().then(
      (value) => ({ value }),
      () => ({ hasFailed: true }),
    );
    if (turn !== lastTurn.current) return;
    setAnswer((known) => ({ ...(known?.question === question && { value: known.value }), question, ...loaded }));
    setAgain(undefined);
  }

  const begin = useEffectEvent(() => void ask());
  useEffect(() => begin(), [question]);

  function askAgain(how: 'reload' | 'refresh') {
    setAgain(how);
    void ask();
  }

  const isAnswered = answer?.question === question;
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
