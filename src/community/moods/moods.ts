/** The cache of moods. All views of a mood show the same counts, and a deleted mood disappears from all of them. */
import type { MoodRecord } from '@/api/moods';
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

/** Loads the moods on the wall and returns their ids without duplicates. */
export async function loadWall(mode: 'latest' | 'random'): Promise<number[]> {
  const { result = [] } = await post({ url: API.moodWall.list, data: { page: 1, mode } });
  return [...new Set(result.map((mood) => takeMood(mood).id))];
}

type Author = Pick<MoodRecord, 'user_name' | 'avatar' | 'is_anonymous'>;

export const authorName = ({ is_anonymous, user_name }: Author) => (is_anonymous ? '匿名用户' : user_name);

/** Opens the page of a mood's author. Does nothing for anonymous moods, not even for the author themselves. */
export function showAuthor(navigator: Navigator, author: Author & { uid: number }): void {
  const { uid, user_name: username, avatar } = author;
  if (!author.is_anonymous) navigator.push('userIndex', { _user: { user_id: uid, username, avatar } });
}

export function showMood(navigator: Navigator, mood: MoodRecord): void {
  if (User.isLogin) navigator.push('moodWallDetail', { moodId: mood.id, title: authorName(mood) });
  else navigator.push('preLogin');
}
