import { useEffect, useState } from 'react';
import { ActivityIndicator, Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import type { FontRecord } from '@/api/fonts';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { loadBundledFont } from '@/platform/shippedFonts';
import { downloadFont } from '@/services/fontDownload';
import { Fonts } from '@/services/Fonts';
import { toast } from '@/services/tools/feedback';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import shouji from '~assets/images/font_shouji.png';
import shufa from '~assets/images/font_shufa.png';
import zhuanti from '~assets/images/font_zhuanti.png';
import zhushi from '~assets/images/font_zhushi.png';
import downloadMark from '~assets/images/pe_toolbar_download.png';

import { offerFont } from './FontDownloader';

interface Props {
  item: FontRecord;
  selected: boolean;
  /** The width and height of the tile, in points. */
  size: number;
  asksToDownload?: boolean;
  /** Called when the tile is tapped, even if the font can't be downloaded. */
  onPress?: () => void;
  /** Called with the chosen font once texts can use it. */
  onSelectFont: (font: FontRecord) => void;
}

/**
 * The names and sample pictures of the fonts that come with the app. Without the pictures, browsers would download
 * whole font files to render two characters each.
 */
const ownFonts: Record<string, { name: string; sample?: ImageSourcePropType }> = {
  default: { name: '系统字体' },
  Shouji: { name: '手迹', sample: shouji },
  Shufa: { name: '草书', sample: shufa },
  Zhushi: { name: '楷书', sample: zhushi },
  Zhuanti: { name: '篆书', sample: zhuanti },
};

/** A font in the list of fonts. Fonts from the service are downloaded when they are first chosen. */
export function FontTile({ item, selected, size, asksToDownload, onPress, onSelectFont }: Props) {
  const [isDownloaded, setDownloaded] = useState(true);
  const { send, isSending: isDownloading } = useSend();
  const [hasNoPicture, setNoPicture] = useState(false);

  useEffect(() => {
    if (!item.isLocal)
      Fonts.checkFont(item).then(
        ({ result }) => setDownloaded(result),
        () => undefined,
      );
  }, [item]);

  async function bringFont() {
    const { result } = await Fonts.checkFont(item);
    if (!result && asksToDownload) await offerFont(item);
    else if (!result) {
      await downloadFont(item).done.catch((error) => {
        toast(error.message);
        throw error;
      });
    }
    // Rejects if the font file is missing, for example because the user has declined the download.
    const font = await Fonts.loadFont(item);
    setDownloaded(true);
    onSelectFont(font);
  }

  function selectFont() {
    onPress?.();
    if (item.isLocal) onSelectFont(item);
    // A font that comes with the app is applied immediately. Browsers may still have to download its file, so the tile
    // shows a loading indicator until then.
    void send(
      () => (item.isLocal ? loadBundledFont(item.family!) : bringFont()),
      () => undefined,
    );
  }

  const own = item.isLocal ? ownFonts[item.fontName ?? ''] : undefined;
  return (
    <Touchable
      role="radio"
      aria-label={own?.name ?? item.name}
      aria-checked={selected}
      aria-busy={isDownloading}
      style={[styles.tile, { width: size, height: size }, selected && styles.selected]}
      onPress={selectFont}
    >
      {item.fontName === 'default' || hasNoPicture ? (
        <Text maxScale={1} numberOfLines={1} style={[styles.sample, { fontFamily: item.family }]}>
          {hasNoPicture ? item.name : '系统'}
        </Text>
      ) : (
        <Image
          source={own?.sample ?? { uri: item.previewV2 || item.preview }}
          style={styles.preview}
          resizeMode="contain"
          onError={() => setNoPicture(true)}
        />
      )}
      {!isDownloaded && !isDownloading && <Image source={downloadMark} style={styles.mark} />}
      {isDownloading && (
        <View style={styles.busy}>
          <ActivityIndicator size="small" color="#fff" />
        </View>
      )}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 6,
    backgroundColor: Theme.commentForm.inputBackground,
  },
  selected: { borderColor: Colors.goldenYellow },
  sample: { fontSize: 18, color: Theme.common.fontColor },
  preview: { width: '84%', height: '84%' },
  mark: { position: 'absolute', right: 3, bottom: 3, width: 11, height: 11 },
  busy: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
});
