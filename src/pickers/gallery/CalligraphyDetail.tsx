/*
 * Shows the pictures of one work in a pager, above its favourite button, facts and related tags.
 * The picture passed by the previous screen stands in until the work has loaded, after which the
 * work's own pictures replace it. The index of the current page is shared by the page counter, the
 * light box and the button that hands a picture on to identification. Setting a favourite and
 * handing over a picture require a login; downloading doesn't check for one here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ArtPhoto, ArtWork } from '@/api/photos';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { screenCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { Pager } from '@/widgets/Pager';

import { identifyParams } from '../handOver';
import { offerDownload } from '../library/downloadPictures';
import { FavoriteRow, PicturePage, TagTiles } from '../library/PictureParts';

interface Props {
  item: ArtPhoto;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    calligraphyDetail: Props;
  }
}

/**
 * The rows are displayed in this order, and fields that are empty for a work are left out.
 */
const facts: [label: string, field: keyof ArtWork][] = [
  ['作者', 'author'],
  ['朝代', 'years'],
  ['材质', 'material_quality'],
  ['出产地', 'producing_area'],
  ['来源', 'source'],
  ['简介', 'explain'],
];

/** The page of a single painting or piece of calligraphy, with information such as its artist and dynasty. */
export default function CalligraphyDetail({ item }: Props) {
  const navigator = useNavigator();
  const { id } = item;
  // `work` is undefined until the response has arrived, so everything below has to cope without
  // it.
  const { value: work, isLoading } = useLoad(
    async () => (await post({ url: API.artPhotos.info, data: { id } })).data,
    id,
  );
  // Loaded independently of the work, so either response may arrive first. The tiles appear only
  // if the work itself has tags.
  const { value: related = [] } = useLoad(async () => (await ask(API.artPhotos.tagCounts, { id })).data, id);
  // The index in `pictures`, starting at 0. The counter adds 1 for display.
  const [page, setPage] = useState(0);
  // Undefined until the user changes the favourite; from then on it takes precedence over the
  // state in the loaded work, which isn't loaded again.
  const [chosen, setChosen] = useState<boolean>();
  const isFavorite = chosen ?? work?.collection === true;
  // The list has already loaded the first picture, which is shown until the response has arrived.
  const pictures = work?.img_path?.length ? work.img_path : [item];

  // Sends type 2 if the work is currently a favourite and 1 otherwise. The button changes only
  // after an answer, so a failed request leaves it as it was.
  async function favorite() {
    if (!User.isLogin) return navigator.push('preLogin');
    const answer = await ask(API.artPhotos.collection, { id, type: isFavorite ? 2 : 1 }).catch(() => undefined);
    if (!answer) return;
    if (answer.message) Tools.toast(answer.message);
    setChosen(!isFavorite);
  }

  // Hands over the picture on the current page with its original address, not the copy that is
  // scaled for the screen.
  function make() {
    if (!User.isLogin) return navigator.push('preLogin');
    const { img_path: uri, width, height } = pictures[page];
    navigator.push('photoIdentify', identifyParams({ uri, width, height }));
  }

  // Renames `img_path` to `url` and keeps the other fields. All pictures of the work are offered,
  // not just the current one.
  const download = () =>
    offerDownload(
      pictures.map(({ img_path: url, ...picture }) => ({ url, ...picture })),
      navigator,
    );
  // The pager and the light box use this same array, so `page` points to the same picture in both.
  const images = pictures.map(({ img_path: uri, width, height }) => ({ uri, width, height }));
  const show = () =>
    Siblings.show(<ImageLightBoxNew images={images} index={page} enableOrientation enableDownload={false} />);

  // A tag without a picture of its own borrows the first picture of this work.
  const tags = related.map(({ tag: name, photo_count: count, photo = pictures[0] }) => ({
    name,
    count,
    image: photo.img_path,
  }));
  return (
    <PicturePage isLoading={isLoading} onDownload={() => void download()} onMake={make}>
      <View style={styles.frame}>
        <Pager style={styles.pager} onPageChange={setPage}>
          {images.map(({ uri, ...size }) => (
            <Touchable key={uri} aria-label="查看大图" onPress={show}>
              <RetriedImage
                source={{ uri: screenCopy(uri, size, Screen.width) }}
                style={styles.picture}
                resizeMode="contain"
              />
            </Touchable>
          ))}
        </Pager>
        {images.length > 1 && <Text style={styles.place}>{`${page + 1}/${images.length}`}</Text>}
      </View>
      <FavoriteRow isFavorite={isFavorite} onPress={() => void favorite()} />
      {work && (
        <View style={styles.facts}>
          {work.name && <Text style={styles.name}>{`《${work.name}》`}</Text>}
          {facts.map(
            ([label, field]) =>
              work[field] && <Text key={label} style={styles.fact}>{`${label}：${work[field]}`}</Text>,
          )}
        </View>
      )}
      {Object.keys(work?.tags ?? {}).length > 0 && (
        <TagTiles tags={tags} onPress={(tag) => navigator.push('calligraphyCategory', { tag, mode: 'search' })} />
      )}
    </PicturePage>
  );
}

/**
 * The height of a picture in points. The frame adds 20 for its padding of 10 above and below,
 * which makes 373.
 */
const HEIGHT = 353;

const styles = StyleSheet.create({
  frame: { height: HEIGHT + 20, paddingVertical: 10 },
  pager: { height: HEIGHT },
  picture: { width: Screen.width, height: HEIGHT },
  place: {
    position: 'absolute',
    top: 16,
    right: 16,
    paddingHorizontal: 10,
    borderRadius: 11,
    fontSize: 13,
    lineHeight: 22,
    color: '#fff',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  facts: { paddingHorizontal: 16 },
  name: { marginLeft: -8, fontSize: 18, lineHeight: 32, fontWeight: 'bold', color: Theme.common.fontColor },
  fact: { fontSize: 14, lineHeight: 24, color: Colors.grey },
});
