import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { TemplateBody } from '@/api/catalogue';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { API } from '@/services/endpoints';
import { toast } from '@/services/tools/feedback';
import { Theme } from '@/theme/Theme';

import type { PhotoDocument } from '../document/types';

interface Props {
  document: PhotoDocument;
  onReload: (content: PhotoDocument | TemplateBody) => void;
  onBlank: () => void;
  onDone: () => void;
}

/** A bar for template developers: loads a template from the service and uploads the changed version. */
export function DeveloperBar({ document, onReload, onBlank, onDone }: Props) {
  const [typedId, setTypedId] = useState('');

  /** `post` shows errors to the user, so failures are ignored here. */
  async function withId(templateId: PhotoDocument['templateId'], request: (id: number | string) => Promise<void>) {
    if (templateId) await request(templateId).catch(() => undefined);
    else toast('该模板不是服务器端返回的内容');
  }

  const reload = (templateId: PhotoDocument['templateId']) =>
    withId(templateId, async (id) => {
      onBlank();
      const reply = await post({ url: API.templates.info, data: { templateId: id } });
      onReload(reply.template.content);
    });

  const upload = () =>
    withId(document.templateId, async (templateId) => {
      const data = { templateId, template: JSON.stringify(document, null, 4) };
      await post({ url: API.uploadDevTemplate, data });
      toast('模板内容已上传');
    });

  return (
    <View style={styles.bar}>
      <TextInput
        value={typedId}
        placeholder="模板ID"
        placeholderTextColor={Theme.common.fontColorLight}
        style={styles.field}
        onChangeText={setTypedId}
        onSubmitEditing={() => typedId.trim() && reload(typedId.trim())}
      />
      <Button title="刷新" onPress={() => reload(document.templateId)} />
      <Button title="上传" onPress={upload} />
      <Button title="完成" onPress={onDone} />
    </View>
  );
}

function Button({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Touchable style={styles.button} onPress={onPress}>
      <Text style={styles.title}>{title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { width: 70, height: 32, color: Theme.common.fontColor },
  button: { height: 32, justifyContent: 'center' },
  title: { fontSize: 15, color: Theme.common.fontColor },
});
