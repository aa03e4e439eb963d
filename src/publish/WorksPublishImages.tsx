import { useState } from 'react';

import { useNavigator } from '@/kit/screenHooks';
import type { PickedImage } from '@/models/pickedPictures';
import { Tools } from '@/services/Tools';
import type { PublishItem } from '@/templates/draftRecords';
import { openAlbum } from '@/widgets/choosePictures';

import { ActionRow } from './ActionRow';
import { AlbumCheck } from './AlbumCheck';
import { arranged, arrangement } from './choices';
import { DescriptionField } from './DescriptionField';
import { MintingPanel } from './minting/MintingPanel';
import { MintingProgress } from './minting/MintingProgress';
import { showMintingRefusal } from './minting/MintingRefusal';
import { MusicBar } from './MusicBar';
import { PlaceRow, PrivacyRow, TemplateRow } from './OptionRows';
import { mostPictures, PictureGrid } from './PictureGrid';
import { finishedPictures } from './Publisher';
import { PublishPage } from './PublishPage';
import { tellPublishFailure } from './publishWorks';
import { ChosenTags, Suggestions } from './TagChips';
import { TitleField } from './TitleField';
import { type PublishParams, usePublishForm } from './usePublishForm';

declare module '@/services/navigation/routes' {
  interface Routes {
    worksPublishImages: PublishParams;
  }
}

const isGif = ({ uri, filename }: PublishItem) => /\.gif\b/i.test(`${uri} ${filename}`);

/** The form to publish pictures as one work, from an editor or from the photo album. */
export default function WorksPublishImages(params: PublishParams) {
  const { hasWorksPhoto, startFromPhotoEditor, comingWork, image, makeNFT = false } = params;
  /** The pictures made by the editor. If the author returns to the editor, it replaces them with new files. */
  const pages = comingWork ? finishedPictures(params) : [];
  const navigator = useNavigator();
  const form = usePublishForm(params);
  const { choices, isForReaders, decide } = form;
  const { enableNFT = makeNFT } = choices;
  const [images, showImages] = useState(() => arranged(pages, choices, mostPictures));
  /** URIs of pictures whose origin is already recorded, or that are similar to such a picture. */
  const [marked, setMarked] = useState<string[]>([]);
  const [isDragging, setDragging] = useState(false);

  function setImages(changed: PublishItem[]) {
    showImages(changed);
    decide(arrangement(changed, pages));
  }
  const addImages = (picked: PickedImage[]) =>
    setImages([...images, ...picked.filter(({ uri }) => images.every((known) => known.uri !== uri))]);

  function publish(isRecorded: boolean) {
    if (!form.mayPublish()) return;
    if (images.length === 0) return Tools.alert('请选择要发布的图片或视频');
    if (isRecorded && images.some(isGif)) {
      return Tools.alert('GIF 图片暂时不能制作 NFT，请检查您所选择的图片中是否包含了 GIF 图片。');
    }
    void form.publish({ items: images, enableNFT: isRecorded }, tellFailure);
  }

  function tellFailure(failure: any) {
    if (failure?.isNFT) tellRefusal(failure.nfts);
    else tellPublishFailure(failure);
  }

  /** Highlights the refused pictures. `nfts` has the service's findings by the index of the picture. */
  function tellRefusal(nfts: Record<number, { isNFT?: boolean; hasSimilar?: boolean }> = {}) {
    const refused = images.filter((_, index) => nfts[index]?.isNFT || nfts[index]?.hasSimilar);
    setMarked(refused.map(({ uri }) => uri));
    const publishUnrecorded = () => {
      setMarked([]);
      decide({ enableNFT: false });
      publish(false);
    };
    showMintingRefusal({ count: refused.length, onContinue: publishUnrecorded });
  }

  const isOnlySaved = form.isOnlySaved(enableNFT);
  return (
    <PublishPage form={form} isDragging={isDragging} progress={enableNFT && <MintingProgress />}>
      <PictureGrid
        images={images}
        marked={marked}
        onAdd={() =>
          openAlbum(navigator, { allowMax: mostPictures - images.length, _parent: { onImagesSelected: addImages } })
        }
        onRemove={(removed) => setImages(images.filter((each) => each !== removed))}
        onDragStart={() => setDragging(true)}
        onDragRelease={(moved) => {
          setDragging(false);
          setImages(moved);
        }}
      />
      <TitleField {...form} />
      <DescriptionField {...form} />
      {isForReaders && <ChosenTags {...form} />}
      <MusicBar {...form} />
      {isForReaders && <Suggestions {...form} />}
      <MintingPanel
        enableNFT={enableNFT}
        onToggle={() => decide({ enableNFT: !enableNFT })}
        onHelp={() => navigator.push('nftHelp')}
      />
      {isForReaders && <PlaceRow {...form} />}
      {isForReaders && <PrivacyRow {...form} />}
      {isForReaders && images.some(({ template }) => template) && <TemplateRow {...form} />}
      {(hasWorksPhoto || startFromPhotoEditor) && <AlbumCheck {...form} />}
      <ActionRow
        onSaveDraft={image?.template && form.saveDraft}
        title={isOnlySaved ? '保存' : '发布'}
        onPublish={() => publish(enableNFT)}
      />
    </PublishPage>
  );
}
