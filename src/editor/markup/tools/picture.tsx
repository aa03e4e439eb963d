/** Replaces or edits the photo of the page, or the separate picture of a component. */
import { Navigator } from '@/services/navigation/Navigator';
import { retouchPicture } from '@/services/retouchPicture';
import { Siblings } from '@/services/Siblings';
import { toast } from '@/services/tools/feedback';
import { pictureAddress } from '@/templates/pictures';
import { RisingCard } from '@/widgets/ActionSheet';

import type { MarkupPicture } from '../document';
import type { MarkupBench } from '../MarkupBench';
import { isDefaultTemplate } from '../size';
import { valuesOf } from '../values';

const ofPage = '{image}';

/**
 * Returns the address of a component's own picture, or an empty string if the user hasn't chosen one yet. Returns
 * undefined if the component shows the page's photo.
 */
function ownPicture(bench: MarkupBench, name?: string): string | undefined {
  const { document, moment } = bench.state;
  const component = name === undefined ? undefined : document.components[name];
  if (!component?.definition.data?.componentImage) return undefined;
  const { componentImage } = valuesOf(component, document, moment);
  // The default template is designed around the photo. In other templates, each component can have a picture of its
  // own.
  return componentImage === ofPage && isDefaultTemplate(document) ? undefined : componentImage;
}

function takePicture(bench: MarkupBench, name: string | undefined, picture: MarkupPicture) {
  if (name === undefined || ownPicture(bench, name) === undefined) return bench.setPicture(picture);
  const { uri, width, height } = picture;
  const { data = {} } = bench.state.document.components[name].definition;
  bench.asOneStep(name, () => {
    bench.change(name, { crop: undefined });
    bench.setValuesOf(
      { name },
      { componentImage: uri, ...(data.ratio && width && height && { ratio: height / width }) },
    );
  });
}

export function pickPicture(bench: MarkupBench, name?: string): void {
  const selectImage = (picture: MarkupPicture, dominantColors?: MarkupPicture['dominantColors']) =>
    takePicture(bench, name, { ...picture, ...(dominantColors && { dominantColors }) });
  new Navigator().push('imagePicker', {
    from: name === undefined ? 'template' : 'component-image',
    _parent: { selectImage },
  });
}

export function editPicture(bench: MarkupBench, name?: string): void {
  const own = ownPicture(bench, name);
  const photo = own === undefined || own === ofPage ? bench.state.document.picture : undefined;
  const uri = photo?.uri ?? own;
  // The edited photo keeps the colours and camera metadata of the original.
  retouchPicture({ uri: uri && pictureAddress(uri) }, (picture) => takePicture(bench, name, { ...photo, ...picture }));
}

/** Asks whether the user wants to replace or edit the picture. */
export function askAboutPicture(bench: MarkupBench, name?: string): void {
  if (name === undefined && bench.state.document.template.disableImage) return toast('该模板不支持更换图片');
  if (ownPicture(bench, name) === '') return pickPicture(bench, name);
  const close = () => Siblings.destroy(true);
  const options = [
    { subject: '换一张图片', onPress: () => pickPicture(bench, name) },
    { subject: '编辑图片', onPress: () => editPicture(bench, name) },
  ];
  const choose = ({ onPress }: (typeof options)[number]) => {
    close();
    onPress();
  };
  Siblings.show(
    <RisingCard options={options} onChoose={choose as never} onCancel={close} />,
    { backgroundColor: 'transparent' },
    close,
  );
}
