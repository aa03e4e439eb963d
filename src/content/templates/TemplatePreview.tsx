/*
 * Opens a template in a light box above the current screen and lets the user choose it or star it.
 * The list supplies a brief record, while the whole template, including its star, is loaded once
 * the preview is open. Choosing and starring both go through `send`, with a toast as the failure
 * message. The caller learns the outcome through `onChoose` and `onFavorite`.
 */
import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';

import type { TemplateRecord, WholeTemplate } from '@/api/templates';
import { Icons } from '@/kit/Icons';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { useSend } from '@/widgets/form/useSend';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { PreviewButton, PreviewBar } from '@/widgets/PreviewBar';
import starOff from '~assets/images/star_off.png';
import starOn from '~assets/images/star_on.png';

interface Props {
  template: TemplateRecord;
  /** The address of the copy that the list shows. It stays visible until the picture has loaded. */
  shownCopy: string;
  onChoose: (template: WholeTemplate) => void;
  /** Called when the user has added the template to the favourites or removed it. */
  onFavorite?: (isFavorite: boolean) => void;
}

/** Shows a template in full screen, with buttons to use it or add it to the favourites. */
export function showTemplate(props: Props, navigator: Navigator) {
  // In the professional edition, everywhere but on Android, the preview opens without a login.
  // Elsewhere a signed-out user is sent to the login screen and no preview is shown.
  const isOpenToAll = Constants.isPro && !Screen.isAndroid;
  if (!User.isLogin && !isOpenToAll) return navigator.push('preLogin', {});
  // The light box fades in its own background.
  Siblings.show(<TemplatePreview {...props} />, { backgroundColor: 'transparent' }, () => Siblings.destroy());
}

function TemplatePreview({ template, shownCopy, onChoose, onFavorite }: Props) {
  const { id, image, width, height } = template;
  const askWhole = async () => (await ask(API.templates.info, { templateId: id })).template;
  const { value: whole } = useLoad(askWhole, id);
  // Stays undefined until the user changes the star, and from then on wins over the loaded value.
  // If the template was loaded with false and the user stars it, `true ?? false` gives true
  // without loading again.
  const [marked, setMarked] = useState<boolean>();
  const isFavorite = marked ?? whole?.isFavorite;
  const { send } = useSend();
  const close = useCloseOverlay();
  // Returns a function instead of showing the toast, so the result can be handed to `send` as a
  // failure handler. To show a message at once, the result has to be called, as in
  // `tell(message)()`.
  const tell = (text: string) => () => Tools.toast(text, { position: 'center' });

  const choose = () =>
    send(async () => {
      // The user may press the button before loading has finished or after it has failed, so the
      // template is asked for again if it isn't there yet.
      const chosen = whole ?? (await askWhole());
      // The preview closes before `onChoose` runs, since the caller may move on to another screen.
      // If `close` returns a falsy value, the choice is dropped.
      if (close()) onChoose(chosen);
    }, tell('获取模板信息出了点问题，请稍后重试'));

  const toggleFavorite = () =>
    send(async () => {
      const { addFavorite, removeFavorite } = API.templates;
      const { message } = await ask(isFavorite ? removeFavorite : addFavorite, { templateId: id });
      // The star changes only after the service has accepted the request, so a failure leaves it
      // as it was. The caller is told last, with the same new value.
      setMarked(!isFavorite);
      tell(message)();
      onFavorite?.(!isFavorite);
    }, tell('收藏出了点问题，请稍后重试'));

  const toolBar = (
    <PreviewBar>
      <PreviewButton title="取消" onPress={close} />
      <PreviewButton title="使用模板" onPress={() => void choose()} />
    </PreviewBar>
  );
  // The star is left out for signed-out users and also while its state is unknown, because
  // `toggleFavorite` couldn't tell whether to add or remove.
  return (
    <ImageLightBoxNew
      image={{ url: image, width, height }}
      thumbImage={{ url: shownCopy }}
      enableDownload={false}
      toolBar={toolBar}
      onCancel={close}
    >
      <Touchable aria-label="关闭" style={[styles.button, styles.close]} hitSlop={10} onPress={close}>
        <Icons.Ionicons name="md-close" size={30} color="#fff" />
      </Touchable>
      {User.isLogin && isFavorite !== undefined && (
        <Touchable
          aria-label="收藏"
          aria-selected={isFavorite}
          style={[styles.button, styles.favorite]}
          hitSlop={10}
          onPress={() => void toggleFavorite()}
        >
          <Image
            source={isFavorite ? starOn : starOff}
            tintColor={isFavorite ? Colors.goldenYellow : '#fff'}
            style={styles.star}
          />
        </Touchable>
      )}
    </ImageLightBoxNew>
  );
}

/**
 * The buttons sit 5 points below the status bar. A radius of 15 on a 30-point square makes the
 * star's background a circle, and the last two digits of its colour give an opacity of about 19%.
 */
const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    top: Screen.statusBarHeight + 5,
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
  },
  close: { left: 15 },
  favorite: { right: 15, borderRadius: 15, backgroundColor: '#00000030' },
  star: { width: 20, height: 20 },
});
