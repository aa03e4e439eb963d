import { useState } from 'react';

import { API } from '@/services/endpoints';
import { FormButton } from '@/widgets/form/FormButton';

import { Field, type NewPicture, PictureUploader, type UploaderParams } from './PictureUploader';

declare module '@/services/navigation/routes' {
  interface Routes {
    qrUploader: UploaderParams;
  }
}

/** A code that somebody has, or one that is made of a text. */
export default function QrUploader({ onReload, _parent }: UploaderParams) {
  return (
    <PictureUploader
      subject="二维码"
      save={(data) => post({ url: API.uploadQR, data })}
      maker={(setPicture) => <CodeMaker onMade={setPicture} />}
      onReload={onReload}
      _parent={_parent}
    />
  );
}

function CodeMaker({ onMade }: { onMade: (picture: NewPicture) => void }) {
  const [content, setContent] = useState('');
  const [isMaking, setMaking] = useState(false);

  async function make() {
    setMaking(true);
    try {
      const { image } = await post({ url: API.qrImage, data: { url: content.trim() } });
      onMade({ uri: `data:image/png;base64,${image}`, base64: image });
    } catch {
      // The request has told the user; the text stays.
      setMaking(false);
    }
  }

  return (
    <>
      <Field
        label="在线生成"
        placeholder="请输入二维码内容（如网址、微信号等）"
        value={content}
        onChangeText={setContent}
      />
      <FormButton title="生成" isActive={content.trim() !== '' && !isMaking} onPress={() => void make()} />
    </>
  );
}
