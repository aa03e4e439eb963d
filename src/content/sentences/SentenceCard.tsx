import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Sentence } from '@/models/Sentence';
import { SharedRecords, useShared } from '@/models/SharedRecords';
import { useUserId } from '@/models/useRecords';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import { PostDate } from '@/widgets/PostDate';
import bin from '~assets/images/delete2.png';
import pencil from '~assets/images/edit4.png';
import paperclip from '~assets/images/paperclip.png';
import starOff from '~assets/images/star_off.png';
import starOn from '~assets/images/star_on.png';

interface Props {
  sentence: SentenceRecord;
  /** Called when the user taps 引用 to use the sentence in a picture. */
  onSelect: (sentence: SentenceRecord) => void;
  /** Searches for a tag. Without this callback, a tap on a tag opens the sentence library with the search results. */
  onTag?: (tag: string) => void;
  /**
   * Called when the sentence has been deleted. Set only for the user's own sentences, which have buttons to edit and
   * delete them.
   */
  onDeleted?: (sentence: SentenceRecord) => void;
}

/**
 * A sentence with its author, source and tags, and buttons to use it, add it to the favourites, or edit and delete it.
 */
export function SentenceCard({ sentence, onSelect, onTag, onDeleted }: Props) {
  const navigator = useNavigator();
  const isOwn = onDeleted !== undefined;
  const openTag = (keyword: string) => navigator.push('sentenceSearch', { keyword });
  const origin = originOf(sentence);
  const tags = new Sentence(sentence).getTags() ?? [];

  return (
    <View style={styles.card}>
      <Text selectable style={styles.content}>
        {sentence.content}
      </Text>
      {!!origin && (
        <Text selectable style={styles.origin}>
          {`- ${origin}`}
        </Text>
      )}
      {tags.length > 0 && (
        <View style={styles.tags}>
          {tags.map((tag) => (
            <Touchable key={tag} onPress={() => (onTag ?? openTag)(tag)}>
              <Text style={styles.tag}>{`#${tag}`}</Text>
            </Touchable>
          ))}
        </View>
      )}
      <View style={styles.foot}>
        <PostDate date={isOwn ? sentence.create_at : undefined} textStyle={styles.date} />
        <View style={styles.actions}>
          <CardButton picture={paperclip} label="引用" onPress={() => onSelect(sentence)} />
          {isOwn ? <OwnButtons sentence={sentence} onDeleted={onDeleted} /> : <FavoriteButton sentence={sentence} />}
        </View>
      </View>
    </View>
  );
}

/** Returns the author and source of a sentence, such as "李白 《静夜思》". */
const originOf = ({ author, source }: SentenceRecord) => [author, source && `《${source}》`].filter(Boolean).join(' ');

export function FavoriteButton({ sentence }: { sentence: SentenceRecord }) {
  const navigator = useNavigator();
  const isFavorite = useIsFavorite(sentence);
  const { send } = useSend();

  function toggle() {
    if (!User.isLogin) return navigator.push('preLogin');
    // If the favourites can't be changed, the request has already shown the error.
    void send(
      () => setFavorite(sentence.id!, !isFavorite),
      () => undefined,
    );
  }
  return <CardButton picture={isFavorite ? starOn : starOff} label="收藏" isOn={isFavorite} onPress={toggle} />;
}

function OwnButtons({ sentence, onDeleted }: Required<Pick<Props, 'sentence' | 'onDeleted'>>) {
  const navigator = useNavigator();
  const { send } = useSend();

  async function remove() {
    await post({ url: API.users.deleteWords, data: { words_id: sentence.id! } });
    onDeleted(sentence);
  }
  // The request has already shown the error. The list reloads, because the sentence may have been deleted although the
  // response was lost.
  const readAgain = () => EventEmitter.emit('user-words-updated');
  const confirm = () =>
    alerts.show('删除确认', '您确信要删除该句子吗？', [
      { text: '取消' },
      { text: '确定', onPress: () => void send(remove, readAgain) },
    ]);
  return (
    <>
      <CardButton
        picture={pencil}
        label="编辑"
        onPress={() => navigator.push('sentenceEdit', { item: sentence, editMode: true })}
      />
      <CardButton picture={bin} label="删除" onPress={confirm} />
    </>
  );
}

interface ButtonProps {
  picture: ImageSourcePropType;
  label: string;
  /** Whether a toggle button is on. Undefined for other buttons. */
  isOn?: boolean;
  onPress: () => void;
}

export const CardButton = ({ picture, label, isOn, onPress }: ButtonProps) => (
  <Touchable aria-pressed={isOn} style={styles.button} onPress={onPress}>
    <Image source={picture} resizeMode="contain" style={styles.icon} />
    <Text maxScale={1} style={styles.label}>
      {label}
    </Text>
  </Touchable>
);

/**
 * The sentences that were added to the favourites or removed from them since the app started. All cards of a sentence
 * show the change immediately, even if their own records are older.
 */
const changes = new SharedRecords<boolean>();

const keyOf = (userId: number, id = 0) => `${userId}-${id}`;

function useIsFavorite({ id, isFavorite = false }: SentenceRecord): boolean {
  return useShared(changes, keyOf(useUserId(), id)) ?? isFavorite;
}

async function setFavorite(id: number, isFavorite: boolean): Promise<void> {
  const userId = User.user_id;
  await post({ url: isFavorite ? API.addFavoriteSentence : API.removeFavoriteSentence, data: { word_id: id } });
  changes.set(keyOf(userId, id), isFavorite);
  EventEmitter.emit(isFavorite ? 'favorite-sentence-added' : 'favorite-removed');
}

const styles = StyleSheet.create({
  card: {
    paddingTop: 20,
    paddingHorizontal: 20,
    borderBottomWidth: 8,
    borderBottomColor: Theme.background,
    backgroundColor: Theme.backgroundLight,
  },
  content: { fontSize: 16, lineHeight: 26, color: Theme.common.fontColor },
  origin: { marginTop: 8, fontSize: 14, lineHeight: 20, color: Theme.common.fontColorLight },
  tags: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 14,
    // The height of a single row of tags at the largest text size that users can set.
    height: 11 + 25 * Screen.sizeScale,
    marginTop: 12,
    paddingTop: 10,
    borderTopWidth: 1,
    borderTopColor: Theme.common.borderColor,
    overflow: 'hidden',
  },
  tag: { fontSize: 13, lineHeight: 20, color: Colors.orangeyYellow },
  foot: { flexDirection: 'row', alignItems: 'center', height: 48 },
  date: { fontSize: 12, color: Colors.grey },
  actions: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end', gap: 20 },
  button: { flexDirection: 'row', alignItems: 'center', height: 44, gap: 6 },
  icon: { width: 16, height: 16 },
  label: { fontSize: 13, color: Theme.common.fontColorLight },
});
