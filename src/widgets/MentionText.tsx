import { Text } from '@/kit/Text';
import { mentionName, type MentionRecord, readMentions } from '@/models/mentionMarkup';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';

interface Props {
  /** With mentions in it, as people write them to the service. */
  text?: string;
  color?: string;
  /** False: the names lead nowhere. */
  showDetail?: boolean;
}

function showUser({ id, username }: MentionRecord) {
  new Navigator().push('userIndex', { _user: { user_id: id, username }, newView: true });
}

/** The content of a text whose mentions are names that open their people: `<Text><MentionText text={…} /></Text>`. */
export function MentionText({ text = '', color = Colors.blue, showDetail = true }: Props) {
  return readMentions(text).map((piece, place) =>
    typeof piece === 'string' ? (
      piece
    ) : (
      <Text key={place} style={{ color }} onPress={showDetail ? () => showUser(piece) : undefined}>
        {mentionName(piece)}
      </Text>
    ),
  );
}
