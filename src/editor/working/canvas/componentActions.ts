/** What can be done with a component beside what can be done with every one, by its kind. */
import type { OwnPicture } from '@/api/ownPictures';
import { ownPictureValues } from '@/content/elements/fillElement';
import type { DominantColors } from '@/services/Images';
import { comingRoutes } from '@/services/navigation/comingRoutes';
import { Navigator } from '@/services/navigation/Navigator';
import { retouchPicture } from '@/services/retouchPicture';
import retouch from '~assets/images/pe_toolbar_edit_photo.png';
import replace from '~assets/images/pe_toolbar_replace.png';

import type { MenuAction } from '../../workbench/ActionsMenu';
import type { ComponentId } from '../../workbench/Workbench';
import type { PlacedComponent, WorkingPicture } from '../document';
import { almanacValues } from '../moment';
import { nextAlmanacLine } from '../screen/useMoment';
import type { WorkingBench } from '../WorkingBench';

/** A picture of its own, or the photo that the whole page is about. */
function showPicture(bench: WorkingBench, { name, definition }: PlacedComponent, picture: WorkingPicture) {
  const { type, data = {} } = definition;
  // A component-image whose default is '{image}' shows the page's photo, so a new picture for it
  // goes to the whole page, as it does for a component without a componentImage entry.
  const isOwn = 'componentImage' in data && !(type === 'component-image' && data.componentImage.default === '{image}');
  if (!isOwn) return bench.setPicture(picture);
  const { uri, width, height } = picture;
  // Height over width: 1200 by 900 gives 0.75. If either is unknown, the ratio stays as it was.
  const ratio = 'ratio' in data && width && height ? { ratio: height / width } : {};
  // The values are read from the bench now, not from the component passed in, which may be older
  // than the choice. The crop belonged to the former picture and goes in the same change.
  bench.change(name, { values: { ...bench.state.document.components[name].values, componentImage: uri, ...ratio }, crop: undefined });
}

export function choosePicture(bench: WorkingBench, component: PlacedComponent) {
  // Colours are added only when they are given, so that undefined doesn't overwrite any that the
  // picture brings along.
  const selectImage = (picture: WorkingPicture, dominantColors?: DominantColors) =>
    showPicture(bench, component, { ...picture, ...(dominantColors && { dominantColors }) });
  new Navigator().push('imagePicker', { from: 'component-image', _parent: { selectImage } });
}

async function nextAlmanac(bench: WorkingBench, name: string) {
  const line = await nextAlmanacLine();
  // Without a line the component keeps what it shows.
  if (line) bench.setValuesOf({ name }, almanacValues(line));
}

/**
 * Gives back the press handler and opens nothing yet. Of the values made from the chosen picture
 * only the one entry is written, and then the list closes itself.
 */
function chooseOwn(bench: WorkingBench, name: string, route: 'qrList' | 'logoList', entry: 'userQR' | 'userLogo') {
  const onChoose = (picture: OwnPicture, list: Navigator) => {
    bench.setValuesOf({ name }, { [entry]: ownPictureValues(picture)[entry] });
    list.pop();
  };
  return () => new Navigator().push(route, { onChoose });
}

export function actionsFor(bench: WorkingBench, id: ComponentId): MenuAction[] {
  const component = bench.state.document.components[id];
  if (!component) return [];
  const { name, definition, values } = component;
  const { type, taboo } = definition;
  const act = (label: string, onPress: () => void, picture = replace): MenuAction => ({ label, picture, onPress });

  if (type === 'image' || type === 'component-image') {
    // Until the component has a picture written into it, the page's photo is the one to retouch.
    const shown = values.componentImage ?? bench.state.document.picture?.uri;
    return [
      act('替换', () => choosePicture(bench, component)),
      act('修图', () => retouchPicture({ uri: shown }, (picture) => showPicture(bench, component, picture)), retouch),
    ];
  }
  if (type === 'qr') return [act('更换', chooseOwn(bench, name, 'qrList', 'userQR'))];
  if (type === 'logo') return [act('更换', chooseOwn(bench, name, 'logoList', 'userLogo'))];
  // While the route is still among the coming ones, a watermark falls through to the last line,
  // like the remaining kinds.
  if (type === 'watermark' && !comingRoutes.has('waterMark')) return [act('设置', () => new Navigator().push('waterMark', {}))];
  return taboo ? [act('换一条', () => void nextAlmanac(bench, name))] : [];
}
