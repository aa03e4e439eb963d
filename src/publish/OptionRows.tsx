/**
 * The rows of the publish form for options such as place and privacy. A tap opens the screen that changes the option.
 */
import { Image, type ImageSourcePropType, StyleSheet } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PickedLocation, SelectorResult } from '@/models/selector';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import type { PublishChoices, SaveOption } from '@/templates/draftRecords';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import locationPicture from '~assets/images/pre_publish_location.png';
import publicPicture from '~assets/images/pre_publish_public.png';
import originalPicture from '~assets/images/publish_original.png';
import templatePicture from '~assets/images/publish_template.png';
import uploadPicture from '~assets/images/publish_upload.png';

import { withSaveOption } from './choices';
import {
  chosenWords,
  originalSheet,
  originalWords,
  privacySheet,
  saveSheet,
  type Sheet,
  templateSheet,
} from './optionSheets';
import type { PublishForm } from './usePublishForm';

type Place = Pick<PublishChoices, 'selectedLocation' | 'geolocation'>;

/** The form only shows the name of the place. The coordinates are stored and removed together with it. */
const placeOf = ([option]: SelectorResult, position: PickedLocation | null = null): Place =>
  option && option.value !== ''
    ? { selectedLocation: option, geolocation: position }
    : { selectedLocation: null, geolocation: null };

export function PlaceRow({ choices: { selectedLocation }, decide }: PublishForm) {
  const navigator = useNavigator();
  const setPlace = (chosen: SelectorResult, position?: PickedLocation) => decide(placeOf(chosen, position));
  async function choose() {
    if (await isAllowed(Permissions.requestLocation()))
      navigator.push('selectLocations', { selectedLocation, onSelectOption: setPlace });
  }
  return <Row picture={locationPicture} label="所在位置" value={selectedLocation?.subject} onPress={choose} />;
}

export const PrivacyRow = ({ choices, decide }: PublishForm) => (
  <SheetRow
    picture={publicPicture}
    label="是否公开"
    sheet={privacySheet(choices)}
    onChoose={([option]) => decide({ isPublic: option?.value === true })}
  />
);

export function SaveRow({ choices, decide }: PublishForm) {
  function choose([option]: SelectorResult) {
    const saveOption = (option?.value ?? 0) as SaveOption;
    if (saveOption === 2) Tools.toast('您的内容不会发布到Quillet');
    decide(withSaveOption(saveOption, choices.templateOption));
  }
  return <SheetRow picture={uploadPicture} label="发布设置" sheet={saveSheet(choices)} onChoose={choose} />;
}

export const OriginalRow = ({ choices, decide }: PublishForm) => (
  <SheetRow
    picture={originalPicture}
    label="原创选项"
    value={originalWords(choices)}
    sheet={originalSheet(choices)}
    onChoose={([original, share]) =>
      decide({ originalOption: original?.value ?? 0, shareOption: share?.value ?? 0 } as Partial<PublishChoices>)
    }
  />
);

export const TemplateRow = ({ choices, decide }: PublishForm) => (
  <SheetRow
    picture={templatePicture}
    label="保存模板"
    sheet={templateSheet(choices)}
    onChoose={([option]) => decide({ templateOption: option?.value } as Partial<PublishChoices>)}
  />
);

interface SheetRowProps extends Omit<RowProps, 'onPress'> {
  sheet: Sheet;
  onChoose: (result: SelectorResult) => void;
}

/** A row that opens a list of options. Unless `value` is given, it shows the selected options. */
function SheetRow({ sheet, onChoose, ...row }: SheetRowProps) {
  const navigator = useNavigator();
  const open = () => navigator.push('selector', { ...sheet, onSelectOption: onChoose });
  return <Row value={chosenWords(sheet)} onPress={open} {...row} />;
}

interface RowProps {
  picture: ImageSourcePropType;
  label: string;
  value?: string;
  onPress: () => void;
}

const Row = ({ picture, label, value, onPress }: RowProps) => (
  <Touchable style={styles.row} onPress={onPress}>
    <Image source={picture} style={styles.picture} />
    <Text style={styles.label}>{label}</Text>
    <Text numberOfLines={1} maxScale={1.15} style={styles.value}>
      {value}
    </Text>
    <Icons.Ionicons name="ios-arrow-forward" size={16} color={Theme.common.fontColorLight} />
  </Touchable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: 50, marginHorizontal: 15, gap: 10 },
  picture: { width: 20, height: 20 },
  label: { fontSize: 15, color: Theme.common.fontColor },
  value: { flex: 1, fontSize: 14, textAlign: 'right', color: Colors.grey },
});
