/** Generic styles that the first screens of the app shared. Their colours aren't adapted to the dark theme. */
import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

import { Screen } from '@/theme/Screen';

/**
 * Read once when the module loads, so `page2` and `row_grid` keep these sizes if the window
 * changes later. Three `row_grid` cells fill the whole width, so horizontal padding on their
 * `list_grid` would wrap the third one.
 */
const { width, height } = Screen.dimensions;
/**
 * A ratio of 2 gives 1 layout unit and a ratio of 3 about 0.67, which keeps the line two device
 * pixels thick.
 */
const edge = 2 / Screen.pixelRatio;
/**
 * Fills `sbutton` and also colours its border, so the two must change together to keep that border
 * invisible.
 */
const skyBlue = '#48BBEC';
const coral = 'rgb(244,86,80)';
/**
 * Shared by `page3` and `spacer`, so a spacer between white rows looks like a gap through to the
 * page.
 */
const pageGround = '#f4f5f6';

/**
 * The negative margin pulls the page up by 40. `page2`, `page4` and `page5` spread this object and
 * reset that margin, and `page5` drops the bottom one too, so a new key here reaches all of them.
 */
const page: ViewStyle = { flex: 1, backgroundColor: '#f0f0f0', marginBottom: 45, marginTop: -40 };
/**
 * Spread first wherever it is used, so that the keys after it win. `rowLayout` and `rowLayout2`
 * don't use it, and their children therefore stretch instead of being centred.
 */
const row: ViewStyle = { flexDirection: 'row', alignItems: 'center' };
/**
 * `oneRow2` and `oneRow3` replace only the height, with 60 and 80.
 */
const oneRow: ViewStyle = { ...row, height: 44, paddingHorizontal: 10, backgroundColor: 'white' };
const rowText: TextStyle = { fontSize: 14, color: '#666' };
/**
 * The middle and right variants drop their left border, so neighbours share one line: three
 * segments have 4 vertical lines, not 6. Only the outer corners are round, which requires the
 * order left, middle, right.
 */
const segment: ViewStyle = {
  height: 28,
  paddingHorizontal: 12,
  justifyContent: 'center',
  borderColor: 'white',
  borderWidth: edge,
};
/**
 * Starts out of view. `popupWindow` has `top: -450` and a height of 450, so it ends exactly at the
 * parent's upper edge; `datePicker` does the same below the lower edge with 260. Change offset and
 * height together, or part of the sheet shows while it should be hidden.
 */
const sheet: ViewStyle = { position: 'absolute', left: 0, right: 0, backgroundColor: 'white' };
/**
 * Takes 40 of the sheet's height, which leaves the `flex: 1` bodies 410 in the popup and 220 in
 * the date picker.
 */
const sheetHeader: ViewStyle = { ...row, height: 40, justifyContent: 'space-between', paddingHorizontal: 10 };

/**
 * The spreads copy their base objects while this call is evaluated, and a key written after a
 * spread overrides it. The platform is also checked only then: iOS gets a complete box for
 * `searchInput`, other platforms just the font size.
 */
export const Styles = StyleSheet.create({
  page,
  page2: { ...page, marginTop: 0, height },
  page3: { flex: 1, backgroundColor: pageGround },
  page4: { ...page, marginTop: 0 },
  page5: { ...page, marginTop: 0, marginBottom: 0 },
  spacer: { height: 10, backgroundColor: pageGround },
  container: { flex: 1 },
  navigator: { flex: 1 },
  text: { fontSize: 14, color: '#333' },
  tabContent: { flex: 1, alignItems: 'center' },
  tabText: { fontSize: 10, marginTop: 4 },
  tabItemImage: { width: 24, height: 24 },
  row,
  separator: { height: 1, backgroundColor: '#ddd' },
  thumb: { width: 80, height: 80, marginRight: 10 },
  subject: { fontSize: 16, color: '#333' },
  header1: { padding: 10 },
  header2: { padding: 10, paddingTop: 20 },
  headerText1: { fontSize: 16, fontWeight: 'bold' },
  flowRight: { ...row, alignSelf: 'stretch' },
  button: {
    flex: 1,
    margin: 10,
    marginTop: 20,
    marginBottom: 15,
    height: 50,
    borderRadius: 4,
    backgroundColor: coral,
    alignItems: 'center',
    justifyContent: 'center',
  },
  buttonFullRow: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 50,
    backgroundColor: coral,
    alignItems: 'center',
    justifyContent: 'center',
  },
  buttonText: { fontSize: 18, color: 'white' },
  sbuttonText: { fontSize: 14, color: 'white' },
  sbutton: {
    height: 30,
    paddingHorizontal: 10,
    justifyContent: 'center',
    backgroundColor: skyBlue,
    borderColor: skyBlue,
    borderWidth: 1,
    borderRadius: 4,
  },
  searchInput: Screen.isIOS
    ? {
        height: 36,
        padding: 4,
        flex: 1,
        fontSize: 18,
        backgroundColor: 'white',
        borderColor: skyBlue,
        borderWidth: 1,
        borderRadius: 5,
      }
    : { fontSize: 18 },
  list_grid: { flexDirection: 'row', flexWrap: 'wrap' },
  row_grid: {
    width: width / 3,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: '#ccc',
  },
  indicator: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  nodata: { padding: 30, textAlign: 'center', color: '#999' },
  oneRow,
  oneRow2: { ...oneRow, height: 60 },
  oneRow3: { ...oneRow, height: 80 },
  rowLayout: { flexDirection: 'row' },
  rowLayout2: { flexDirection: 'row', justifyContent: 'space-between' },
  rowRight: { flex: 1, alignItems: 'flex-end' },
  rowImage: { width: 60, height: 60, marginRight: 10 },
  rowSubject: { fontSize: 16, color: '#333' },
  rowDescription: { ...row, marginTop: 5 },
  rowDescriptionImage: { width: 14, height: 14, marginRight: 5 },
  rowDescriptionText: rowText,
  rowDescriptionText2: { ...rowText, fontSize: 12 },
  rowBriefText: { ...rowText, lineHeight: 20 },
  bump: { width: 8, height: 8, borderRadius: 4, backgroundColor: coral },
  topic_text: { fontSize: 16, lineHeight: 24, color: '#333' },
  segmentLeft: { ...segment, borderTopLeftRadius: 5, borderBottomLeftRadius: 5 },
  segmentMiddle: { ...segment, borderLeftWidth: 0 },
  segmentRight: { ...segment, borderLeftWidth: 0, borderTopRightRadius: 5, borderBottomRightRadius: 5 },
  segmentSelected: { backgroundColor: 'white' },
  segmentText: { fontSize: 14, color: 'white' },
  segmentSelectedText: { fontSize: 14, color: 'darkslateblue' },
  navRightItem: { paddingHorizontal: 10 },
  avatar: { width: 40, height: 40, borderRadius: 20 },
  popupWindow: { ...sheet, top: -450, height: 450 },
  popupWindowHeader: sheetHeader,
  popupWindowHeaderText: { fontSize: 16, color: skyBlue },
  popupWindowBody: {
    flex: 1,
    backgroundColor: 'white',
    borderBottomColor: '#ccc',
    borderBottomWidth: Screen.isAndroid ? 3 : 1,
  },
  summary: { ...row, padding: 10 },
  summaryText: { fontSize: 12, color: '#666' },
  summaryNumber: { fontSize: 16, color: '#333' },
  summaryIcon: { width: 20, height: 20 },
  datePicker: { ...sheet, bottom: -260, height: 260 },
  datePickerHeader: sheetHeader,
  datePickerHeaderText: { fontSize: 16, color: skyBlue },
  datePickerBody: { flex: 1, backgroundColor: 'white' },
  textInputView: { ...row, height: 44, borderBottomWidth: 1, borderBottomColor: '#ddd' },
  navLeft: { paddingLeft: 10 },
  audio_toolbar: {
    ...row,
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 48,
    backgroundColor: '#f9f9f9',
    borderTopWidth: 1,
    borderTopColor: '#ccc',
  },
  audio_toolbar_item: { flex: 1, alignItems: 'center' },
  sectionHeaderLine: { height: 1, backgroundColor: '#ccc' },
});
