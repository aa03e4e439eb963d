import { Text } from '@/kit/Text';
import { mentionName, readMentions } from '@/models/mentionMarkup';
import { Colors } from '@/theme/Colors';

import { showUser } from './UserAvatar';

interface Props {
  /** The text, with its mentions as markup. */
  text?: string;
  color?: string;
  /** Whether a tap on the name of a mentioned user opens that user's page. True by default. */
  showDetail?: boolean;
}

/**
 * Renders a text whose mentions are links to the pages of the mentioned users: `<Text><MentionText text={…} /></Text>`.
 */
export function MentionText({ text = '', color = Colors.blue, showDetail = true }: Props) {
  return readMentions(text).map((piece, index) =>
    typeof piece === 'string' ? (
      piece
    ) : (
      <Text
        key={index}
        style={{ color }}
        onPress={showDetail ? () => showUser({ user_id: piece.id, username: piece.username }) : undefined}
      >
        {mentionName(piece)}
      </Text>
    ),
  );
}
