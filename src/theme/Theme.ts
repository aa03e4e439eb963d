/**
 * The app's one theme, by area of the interface. Its text colour is one step off pure white, so that
 * `StyleSheet` doesn't take it for the white of a light page.
 */
export const Theme = {
  mode: 'dark',
  background: '#090a0b',
  backgroundLight: '#191a1d',
  /** "dark" inverts the styles that screens ask of the status bar. */
  statusBar: 'dark',
  common: { fontColor: '#fffffe', fontColorLight: '#ffffff80', borderColor: '#27262B' },
  navBar: { background: '#191a1d', fontColor: '#fffffe' },
  tabBar: { background: '#131518', fontColor: '#ffffff80', fontColorActive: '#fffffe' },
  searchBox: {
    background: '#2B2D30',
    fontColor: '#fffffe',
    borderColor: '#828384',
    fontColorLight: '#ffffff30',
  },
  worksItem: {
    background: '#191a1d',
    fontColor: '#fffffe',
    fontColorLight: '#ffffff80',
    tagBackground: '#27262B',
    musicBackground: '#2B2D30',
  },
  editor: { button: { background: '#FED714', fontColor: '#191A1D' } },
  actionSheet: { fontColor: '#fffffe', background: '#191a1d', borderColor: '#27262B' },
  messageBox: { background: '#131518', borderColor: '#27262B', inputBackground: '#28292E' },
  messages: { subjectColor: '#fffffe', messageColor: '#ffffff40', dateColor: '#ffffff30' },
  template: { fontColor: '#ffffff80', imageHolderBackground: '#191a1d' },
  setting: { fontColor: '#fffffe', borderColor: '#27262B' },
  comment: { usernameColor: '#ffffff40', contentColor: '#fffffe', replyColor: '#FED714' },
  commentForm: { inputBackground: '#2B2D30', placeholderColor: '#ffffff80' },
};
