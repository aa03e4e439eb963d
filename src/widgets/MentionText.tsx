import { Text } from '@/kit/Text';
import { mentionName, readMentions } from '@/models/mentionMarkup';
import { Colors } from '@/theme/Colors';

import { showUser } from './UserAvatar';

interface Props {
  /** With mentions in it, as people write them to the service. */
  text?: string;
  color?: string;
  /** False: the names lead nowhere. */
  showDetail?: boolean;
}

/** The content of a text whose mentions are names that open their people: `<Text><MentionText text={…} /></Text>`. */
export function MentionText({ text = '', color = Colors.blue, showDetail = true }: Props) {
  return readMentions(text).map((piece, place) =>
    typeof piece === 'string' ? (
      piece
    ) : (
      <Text
        key={place}
        style={{ color }}
        onPress={showDetail ? () => showUser({ user_id: piece.id, username: piece.username }) : undefined}
      >
        {mentionName(piece)}
      </Text>
    ),
  );
}
