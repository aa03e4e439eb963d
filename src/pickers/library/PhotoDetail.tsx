import { useState } from 'react';
import { StyleSheet } from 'react-native';

import type { LibraryPhoto } from '@/api/photos';
import type { SentenceRecord } from '@/api/sentences';
import { SentenceCard } from '@/content/sentences/SentenceCard';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';

import { identifyParams } from '../handOver';
import { offerDownload } from './downloadPictures';
import { FavoriteRow, PicturePage, SectionTitle, TagTiles } from './PictureParts';
import { recentPhotos } from './recentPhotos';

interface Props {
  image: LibraryPhoto;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    photoDetail: Props;
  }
}

/**
 * The page of a photo from the library. Users can add it to their favourites, download it, or make a picture with it
 * and a matching sentence.
 */
export default function PhotoDetail({ image: photo }: Props) {
  const navigator = useNavigator();
  const { value: detail, isLoading } = useLoad(
    () => post({ url: API.getPhotoDetail, data: { photo_id: photo.id } }),
    photo.id,
  );
  const [chosen, setChosen] = useState<boolean>();
  const isFavorite = chosen ?? detail?.isFavorite ?? photo.isFavorite === true;
  const { image: url, width, height } = photo;

  async function favorite() {
    if (!User.isLogin) return navigator.push('preLogin');
    const { addFavorite, removeFavorite } = API.photos;
    const change = ask(isFavorite ? removeFavorite : addFavorite, { photo_id: photo.id });
    // If the request fails, the star stays unchanged, which tells the user enough.
    const answer = await change.catch(() => undefined);
    if (!answer) return;
    if (answer.message) Tools.toast(answer.message);
    setChosen(!isFavorite);
    if (isFavorite) EventEmitter.emit('favorite-removed');
  }

  function make(sentence?: SentenceRecord) {
    if (!User.isLogin) return navigator.push('preLogin');
    recentPhotos.add(photo).catch(() => undefined);
    navigator.push('photoIdentify', { ...identifyParams({ uri: url, width, height }), sentence });
  }

  const download = () =>
    offerDownload(
      [{ url: photo.original ?? url, width, height, size: photo.filesize ?? 0 }],
      navigator,
      '本图库图片版权无忧，可用于商业',
    );
  const show = () => Siblings.show(<ImageLightBoxNew image={{ url, width, height }} enableDownload={false} />);

  const side = Screen.width - 20;
  const scale = side / Math.max(width, height);
  const tags = Object.entries(detail?.tags ?? {}).map(([name, { totalRecords: count, image = photo.imageThumb }]) => ({
    name,
    count,
    image,
  }));
  const { sentences = [] } = detail ?? {};
  return (
    <PicturePage isLoading={isLoading} onDownload={() => void download()} onMake={() => make()}>
      <Touchable aria-label="查看大图" style={styles.frame} onPress={show}>
        <RetriedImage source={{ uri: photo.imageMedium }} style={{ width: width * scale, height: height * scale }} />
      </Touchable>
      <FavoriteRow isFavorite={isFavorite} onPress={() => void favorite()} />
      <TagTiles tags={tags} onPress={(tag) => navigator.push('photos', { tag, photoLibraryMode: true })} />
      {sentences.length > 0 && (
        <>
          <SectionTitle>和这张图匹配过的句子</SectionTitle>
          {sentences.map((sentence) => (
            <SentenceCard key={sentence.id} sentence={sentence} onSelect={make} />
          ))}
        </>
      )}
    </PicturePage>
  );
}

const styles = StyleSheet.create({
  frame: { alignItems: 'center', padding: 10 },
});
