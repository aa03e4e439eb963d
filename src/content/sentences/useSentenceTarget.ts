import type { SentenceRecord } from '@/api/sentences';
import { useNavigator } from '@/kit/screenHooks';

/** Takes the chosen sentence, whose screen then closes. */
export type SetSentence = (sentence: SentenceRecord) => void;

/** Where a chosen sentence goes: to the opener that asked for one, else into a new picture. */
export function useSentenceTarget(setSentence?: SetSentence): SetSentence {
  const navigator = useNavigator();
  return (sentence) => {
    if (!setSentence) return navigator.push('photoIdentify', { sentence });
    setSentence(sentence);
    navigator.pop();
  };
}
