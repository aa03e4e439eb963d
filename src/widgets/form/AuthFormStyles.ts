/*
 * Builds one style sheet for the account forms from the screen's size and the theme colours. The
 * sizes are calculated once, when the module loads, so they don't follow a later change of the
 * screen width. Margins and text sizes depend on how narrow the screen is, while rows and tags are
 * sized by subtracting fixed amounts from its width. These amounts belong together, so a change to
 * one padding or margin usually needs a matching change elsewhere.
 */
import { StyleSheet } from 'react-native';

import { Constants } from '@/services/Constants';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

/**
 * The widths below must add up. On a screen 390 wide, tagBox is 300 and each tagItem is 90 plus a
 * margin of 5 on both sides, so exactly three fit in a row. In userRight, the 74 is the left
 * padding of 16, the avatar of 48 and its margin of 10. The main button has margins of 80, which
 * shrink below a width of 320 so that it stays 160 wide: at 300 they are 70.
 */
const { width } = Screen;
/**
 * A screen 320 wide counts as narrow, one of 350 doesn't. For the side margin, Screen.isZoomed
 * takes precedence over this.
 */
const isNarrow = width < 350;
/**
 * Shared by the text fields and the country code, so that both have the same size next to each
 * other.
 */
const textSize = isNarrow ? 20 : 22;
/** The horizontal margin. It is smaller on small phones, so that a mobile number fits into its field. */
const side = Screen.isZoomed ? 12 : isNarrow ? 30 : 54;

/**
 * Used by both followBox and unfollowBox, so the button keeps its size and place when its state
 * changes. `as const` keeps 'center' as a literal type; as a plain string it wouldn't match the
 * style types.
 */
const follow = { width: 72, height: 28, marginLeft: 10, alignItems: 'center', justifyContent: 'center' } as const;
/**
 * Has no size of its own. Each style that spreads it must set a borderRadius of half its width to
 * be round: 12 for 24 and 9 for 18.
 */
const circle = { alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderColor: Colors.grey } as const;

/** The styles that all account forms share: signing in, registering, resetting the password and closing the account. */
export const AuthFormStyles = StyleSheet.create({
  // form container and text fields
  container: { flex: 1, backgroundColor: Theme.backgroundLight },
  loginBox: { marginHorizontal: side, marginTop: 40, marginBottom: 30 },
  inputBox: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 53,
    borderBottomWidth: 1,
    borderBottomColor: Colors.grey,
  },
  inputFocus: { borderBottomColor: Constants.color.yellow },
  textInput: {
    flex: 1,
    minWidth: 0,
    height: 45,
    paddingLeft: 5,
    fontSize: textSize,
    color: Theme.common.fontColor,
  },
  clearButton: { paddingLeft: 8, paddingRight: 5 },
  eyeButton: { paddingLeft: 8, paddingRight: 4 },
  row: { flexDirection: 'row', marginBottom: 10 },
  countryCode: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    height: 53,
    marginRight: 10,
    borderBottomWidth: 1,
    borderBottomColor: Colors.grey,
  },
  countryCodeText: { fontSize: textSize, color: Theme.common.fontColor },

  // buttons
  button: {
    height: 54,
    marginHorizontal: Math.min(80, (width - 160) / 2),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    // The background of an inactive button. An opaque pale yellow would look brighter than the active button on this
    // dark page, so it is transparent.
    backgroundColor: '#f7e2914d',
  },
  buttonActive: { backgroundColor: Constants.color.yellow },
  buttonText: { fontSize: 18, color: '#b5b2a6' },
  buttonTextActive: { color: Constants.color.black5 },
  verifyButton: { paddingRight: 5 },
  verifyText: { width: 105, fontSize: isNarrow ? 16 : 18, textAlign: 'right', color: Colors.blue },
  skipBox: { alignSelf: 'center', margin: 30 },
  skipText: { fontSize: 16, color: Colors.grey },
  footerButtonBox: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 72 + (Screen.isIPhoneX ? 30 : 0),
    paddingBottom: Screen.isIPhoneX ? 30 : 0,
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
    shadowColor: Colors.grey,
    shadowOffset: { width: 0, height: -1 },
    shadowOpacity: 0.5,
    shadowRadius: 4,
    elevation: 25,
  },

  // headers and sections
  headerBox: { alignItems: 'center', marginTop: 10, marginBottom: 30 },
  headerText: { marginBottom: 8, fontSize: 24, fontWeight: 'bold', textAlign: 'center', color: Theme.common.fontColor },
  headerText2: { fontSize: 16, color: Colors.grey },
  sectionSubject: { marginVertical: 25, marginHorizontal: side },
  sectionSubjectText: { fontSize: 18, color: Colors.grey },
  sectionBody: { flexDirection: 'row', justifyContent: 'space-evenly', marginHorizontal: side },

  // radio buttons and tags
  radioItem: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  radioItemText: { marginLeft: 8, marginRight: 5, fontSize: 22, color: Theme.common.fontColor },
  radioBox: { ...circle, width: 24, height: 24, borderRadius: 12 },
  radioBoxSmall: { ...circle, width: 18, height: 18, borderRadius: 9 },
  tagBox: { flexDirection: 'row', flexWrap: 'wrap', width: width - 90 },
  tagItem: {
    width: (width - 120) / 3,
    height: (width - 120) / 4,
    margin: 5,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: Theme.searchBox.background,
  },

  // rows of users
  userBox: { flexDirection: 'row', alignItems: 'center', width, height: 72, paddingLeft: 16 },
  userAvtarBox: { width: 48, height: 48, marginRight: 10, borderRadius: 24, overflow: 'hidden' },
  userAvatar: { width: 48, height: 48, borderRadius: 24 },
  usernameBox: { width: width - 170 },
  usernameText: { fontSize: 18, color: Theme.common.fontColor },
  userRight: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: width - 74,
    height: 72,
    paddingRight: 20,
    borderBottomWidth: 1,
    borderBottomColor: Colors.lightGrey,
  },
  followBox: { ...follow, borderRadius: 4, backgroundColor: Colors.goldenYellow },
  followText: { fontSize: 14, color: Theme.common.fontColor },
  unfollowBox: follow,
  unfollowText: { fontSize: 14, color: Theme.common.fontColor },
});
