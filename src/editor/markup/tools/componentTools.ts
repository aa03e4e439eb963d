/** Actions that only some types of components have, in addition to those of all components. */
import type { ComponentDefinition } from '@/api/catalogue';
import type { OwnPicture } from '@/api/ownPictures';
import { ownPictureValues } from '@/content/elements/fillElement';
import { Navigator } from '@/services/navigation/Navigator';
import edit from '~assets/images/pe_toolbar_edit_photo.png';
import replace from '~assets/images/pe_toolbar_replace.png';

import { nextAlmanacLine } from '../../stamps/almanac';
import type { MenuAction } from '../../workbench/ActionsMenu';
import type { ComponentId } from '../../workbench/Workbench';
import type { PlacedComponent } from '../document';
import type { MarkupBench } from '../MarkupBench';
import { almanacValues } from '../moment';
import { fieldsFor } from '../panels/menu';
import { openWords } from '../panels/WordsPanel';
import { askAboutPicture, editPicture, pickPicture } from './picture';

const isPicture = ({ definition: { type } }: PlacedComponent) => type === 'image' || type === 'component-image';

function chooseOwn(
  bench: MarkupBench,
  { name, definition: { data = {} } }: PlacedComponent,
  list: 'qrList' | 'logoList',
) {
  const onChoose = (picture: OwnPicture, shown: Navigator) => {
    const values = Object.entries(ownPictureValues(picture)).filter(([key, value]) => key in data && value);
    bench.setValuesOf({ name }, Object.fromEntries(values));
    shown.pop();
  };
  new Navigator().push(list, { onChoose });
}

export function actionsFor(bench: MarkupBench, id: ComponentId): MenuAction[] {
  const component = bench.state.document.components[id];
  if (!component) return [];
  const { name, definition } = component;
  if (isPicture(component)) {
    return [
      { label: '替换', picture: replace, onPress: () => pickPicture(bench, name) },
      { label: '修图', picture: edit, onPress: () => editPicture(bench, name) },
    ];
  }
  if (definition.type === 'qr')
    return [{ label: '更换', picture: replace, onPress: () => chooseOwn(bench, component, 'qrList') }];
  if (definition.type === 'logo')
    return [{ label: '更换', picture: replace, onPress: () => chooseOwn(bench, component, 'logoList') }];
  if (definition.type === 'watermark') {
    return [{ label: '设置', picture: edit, onPress: () => new Navigator().push('waterMark') }];
  }
  return definition.taboo ? [{ label: '换一条', picture: replace, onPress: () => void nextAlmanac(bench, name) }] : [];
}

/**
 * Shows the next entry of the almanac. In some templates, the word 宜 (good for) and the activity are two components, so
 * both change.
 */
async function nextAlmanac(bench: MarkupBench, name: string) {
  const line = await nextAlmanacLine();
  const { components } = bench.state.document;
  const tapped = components[name];
  if (!line || !tapped) return;
  const isPart = ({ definition, isElement }: PlacedComponent) => definition.taboo && !isElement;
  const parts = tapped.isElement ? [tapped] : Object.values(components).filter(isPart);
  bench.asOneStep(name, () => parts.forEach((part) => bench.setValuesOf(part, almanacValues(line))));
}

/** Handles a second tap on the selected component: starts the action that users need most often for its type. */
export function openSelected(bench: MarkupBench): void {
  const selection = bench.selection();
  const component = selection && bench.state.document.components[selection.name];
  if (!component) return;
  const { name, definition } = component;
  if (isPicture(component)) return askAboutPicture(bench, name);
  if (definition.taboo) return void nextAlmanac(bench, name);
  const isOfUser = ['qr', 'logo', 'watermark'].includes(definition.type ?? '');
  if (isOfUser) return actionsFor(bench, name)[0].onPress();
  openWords(bench);
}

/** Adds an element, and opens what the user needs next: the text panel for a text, or the list of shapes. */
export function addElement(bench: MarkupBench, element: ComponentDefinition): void {
  bench.addElement(element);
  if (element.type === 'text') openWords(bench);
  else if (fieldsFor('shapes', element.fields ?? []).some(({ list }) => list?.length)) bench.openPage('shapes');
}
