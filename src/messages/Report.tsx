import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useClose } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { alerts } from '@/platform/alerts';
import type { ChatConversation } from '@/services/chat/ChatConversation';
import { API } from '@/services/endpoints';
import { type RepeatQuestion, sendOnce } from '@/services/sendOnce';
import { SettingCaption, SettingList } from '@/settings/SettingRow';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';

/** The subject of the report: a conversation or a work. */
interface Props {
  conversation?: ChatConversation;
  works?: WorksRecord;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    report: Props;
  }
}

const reasons = [
  ['发布了不适当的内容', '该用户发布了色情、违法违规等内容'],
  ['频繁骚扰', '该用户频繁发布广告、侮辱或辱骂等内容'],
  ['存在侵权行为', '盗用他人内容、肖像等行为'],
  ['其他违规行为', '其他不在上述的违规行为'],
];

const mayBeThere: RepeatQuestion = {
  title: '投诉可能已经提交了',
  text: '上次没有收到答复',
  repeat: '再次提交',
};

/** The form to report a user, or the author of a work, to the operators of the app. */
export default function Report({ conversation, works }: Props) {
  const close = useClose();
  const [chosen, setChosen] = useState<string[]>([]);
  const { send, isSending } = useSend();

  const toggle = (reason: string) =>
    setChosen((all) => (all.includes(reason) ? all.filter((other) => other !== reason) : [...all, reason]));
  function submit() {
    if (chosen.length === 0) return alerts.show('请选择投诉原因');
    const subject = works
      ? { works_id: works.id, user_id: works.user!.user_id }
      : { conv_id: conversation!.id, user_id: conversation!.getUserId() };
    send(
      async () => {
        const data = { content: chosen, ...subject };
        await sendOnce(data, (sendId) => post({ url: API.report, data: { ...data, sendId } }), mayBeThere);
        close();
        alerts.show('您的投诉已经提交', '感谢您的反馈，我们将核实并处理');
      },
      // The request has already shown the error to the user.
      () => undefined,
    );
  }
  return (
    <BasePage
      navItems={{ title: { text: '投诉' }, rightItem: { text: '提交' }, onRight: submit }}
      statusBarStyle="default"
      isLoading={isSending}
    >
      <SettingList>
        <SettingCaption>请选择投诉该账号的原因：</SettingCaption>
        {reasons.map(([reason, explanation]) => {
          const isChosen = chosen.includes(reason);
          return (
            <Touchable
              key={reason}
              role="checkbox"
              aria-checked={isChosen}
              aria-label={`${reason} ${explanation}`}
              style={styles.row}
              onPress={() => toggle(reason)}
            >
              <View style={styles.words}>
                <Text style={styles.reason}>{reason}</Text>
                <Text style={styles.explanation}>{explanation}</Text>
              </View>
              <View style={[styles.box, isChosen && styles.chosen]}>
                {isChosen && <Icons.Ionicons name="md-checkmark" size={16} color="#191a1d" />}
              </View>
            </Touchable>
          );
        })}
      </SettingList>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingVertical: 14,
    borderBottomWidth: 1,
    borderBottomColor: Theme.setting.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  words: { flex: 1, marginRight: 16 },
  reason: { fontSize: 15, lineHeight: 22, color: Theme.setting.fontColor },
  explanation: { marginTop: 2, fontSize: 12, lineHeight: 18, color: Colors.grey },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    borderWidth: 1,
    borderColor: Colors.grey,
  },
  chosen: { borderColor: Colors.goldenYellow, backgroundColor: Colors.goldenYellow },
});
