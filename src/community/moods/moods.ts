/** The moods that the app knows. All views of one show the same counts; a deleted one leaves them all. */
import type { MoodLikeRecord, MoodRecord } from '@/api/moods';
import { SharedRecords, useShared } from '@/models/SharedRecords';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';

export const sharedMoods = new SharedRecords<MoodRecord>();

export const useMood = (id: number) => useShared(sharedMoods, id);

export function takeMood(mood: MoodRecord): MoodRecord {
  const taken = { ...mood, content: mood.content?.trim() ?? '' };
  sharedMoods.set(mood.id, taken);
  return taken;
}

export function changeMood(id: number, fields: Partial<MoodRecord>): void {
  const mood = sharedMoods.get(id);
  if (mood) sharedMoods.set(id, { ...mood, ...fields });
}

/** The ids of the moods on the wall, each once. */
export async function loadWall(mode: 'latest' | 'random'): Promise<number[]> {
  const { result = [] } = await post({ url: API.moodWall.list, data: { page: 1, mode } });
  return [...new Set(result.map((mood) => takeMood(mood).id))];
}

type Author = Pick<MoodLikeRecord, 'user_name' | 'avatar' | 'is_anonymous'>;

export const authorName = ({ is_anonymous, user_name }: Author) => (is_anonymous ? '匿名用户' : user_name);

/** Nobody's page opens for an anonymous mood, not even its author's own. */
export function showAuthor(navigator: Navigator, author: Author & { uid: number }): void {
  const { uid, user_name: username, avatar } = author;
  if (!author.is_anonymous) navigator.push('userIndex', { _user: { user_id: uid, username, avatar } });
}

export function showMood(navigator: Navigator, mood: MoodRecord): void {
  if (User.isLogin) navigator.push('moodWallDetail', { moodId: mood.id, title: authorName(mood) });
  else navigator.push('preLogin');
}
