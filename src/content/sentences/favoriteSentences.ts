/**
 * Sentences that people keep. What was kept or let go in this run shows at once on every card of the
 * sentence, also on those whose records are older.
 */
import type { SentenceRecord } from '@/api/sentences';
import { SharedRecords, useShared } from '@/models/SharedRecords';
import { useUserId } from '@/models/useRecords';
import { API } from '@/services/endpoints';

const changes = new SharedRecords<boolean>();

const keyOf = (userId: number, id = 0) => `${userId}-${id}`;

export function useIsFavorite({ id, isFavorite = false }: SentenceRecord): boolean {
  return useShared(changes, keyOf(useUserId(), id)) ?? isFavorite;
}

export async function setFavorite(id: number, isFavorite: boolean): Promise<void> {
  const userId = User.user_id;
  await post({ url: isFavorite ? API.addFavoriteSentence : API.removeFavoriteSentence, data: { word_id: id } });
  changes.set(keyOf(userId, id), isFavorite);
  if (isFavorite) EventEmitter.emit('favorite-sentence-added');
}
