import type { SentenceRecord } from '@/api/sentences';
import { useNavigator } from '@/kit/screenHooks';

/** Receives the chosen sentence. The screen on which it was chosen closes afterwards. */
export type SetSentence = (sentence: SentenceRecord) => void;

/**
 * Returns the function that handles a chosen sentence: it passes the sentence to `setSentence` or, without that
 * callback, starts a new picture.
 */
export function useSentenceTarget(setSentence?: SetSentence): SetSentence {
  const navigator = useNavigator();
  return (sentence) => {
    if (!setSentence) return navigator.push('photoIdentify', { sentence });
    setSentence(sentence);
    navigator.pop();
  };
}
