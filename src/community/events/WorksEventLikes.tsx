/*
 * Shows the ranking of an event, with the viewer's own entry and a button for the rules if there
 * are any. Two loads run independently: one for the ranking, one for the text of the rules. The
 * ranking is requested again when a work is liked, and the reload prompt replaces it only if there
 * is no ranking to show.
 */
import { useEffect } from 'react';
import { Image, StyleSheet } from 'react-native';

import type { TalkSubject } from '@/api/events';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { useUser } from '@/models/useRecords';
import { charactersOf } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Theme } from '@/theme/Theme';
import { RankList } from '@/widgets/RankList';
import { showRules } from '@/widgets/showRules';
import help from '~assets/images/btn_help.png';

interface Props {
  /** The title in the navigation bar. */
  subject?: string;
  /** The event whose ranking is shown. Defaults to the event that is currently running. */
  topic?: Pick<TalkSubject, 'id'> & Partial<TalkSubject>;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksEventLikes: Props;
  }
}

const LONGEST = 10;

/** The ranking of an event by the likes for its works, with the viewer's own rank. */
export default function WorksEventLikes({ subject = '排行榜', topic }: Props) {
  const viewer = useUser();
  // The request depends on the viewer too, because the answer contains the viewer's own `rank` and
  // `scores` next to the list.
  const {
    value: ranking,
    isLoading,
    hasFailed,
    reload,
    refresh,
  } = useLoad(() => ask(API.topicWorksTop, { topic_id: topic?.id }), viewer?.user_id);
  // A request is needed only if the topic came without its rules. Without a topic the value stays
  // undefined, and the button is left out. A failure here doesn't affect the ranking.
  const { value: rules } = useLoad(async () => {
    if (!topic || topic.top_rule) return topic?.top_rule;
    return (await ask(API.talkInfo, { id: topic.id })).result.top_rule;
  });
  useEffect(() => Tools.UMeng.Event('EventTop'), []);
  // Likes change the scores, so the order may be outdated after each one.
  useAppEvent('works-like', refresh);

  // Cut by characters: a title of 10 stays whole, one of 11 becomes its first 10 and three dots.
  const letters = charactersOf(subject);
  // The service chooses the unit that follows the number. Until the ranking has arrived there is
  // no unit, and the viewer's score is a plain 0.
  const scoreOf = (likes: number) => `${likes}${ranking?.rankType ?? ''}`;
  return (
    <BasePage
      navItems={{
        title: { text: letters.length > LONGEST ? `${letters.slice(0, LONGEST).join('')}...` : subject },
        rightItem: {
          component: rules && (
            <Touchable
              aria-label="排名规则"
              hitSlop={11}
              onPress={() => showRules(<Text style={styles.rules}>{rules}</Text>)}
            >
              <Image source={help} style={styles.help} />
            </Touchable>
          ),
        },
      }}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      {hasFailed && !ranking ? (
        <Reload onReload={reload} />
      ) : (
        <RankList
          // Some servers end the list with an entry without a user.
          entries={(ranking?.list ?? [])
            .filter(({ user }) => user?.user_id)
            .map(({ user, rank, scores }) => ({ user, rank, score: scoreOf(scores) }))}
          own={viewer && { user: viewer, rank: ranking?.rank, score: scoreOf(ranking?.scores ?? 0) }}
        />
      )}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  help: { width: 22, height: 22 },
  rules: { fontSize: 16, lineHeight: 26, color: Theme.common.fontColor },
});
