/** The colours of the app by area of the interface. There is only one theme. */
export const Theme = {
  mode: 'dark',
  background: '#090a0b',
  backgroundLight: '#191a1d',
  /** "dark" inverts the status bar styles that screens set. */
  statusBar: 'dark',
  common: { fontColor: '#fff', fontColorLight: '#ffffff80', borderColor: '#27262B' },
  navBar: { background: '#191a1d', fontColor: '#fff' },
  tabBar: { background: '#131518', fontColor: '#ffffff80', fontColorActive: '#fff' },
  searchBox: {
    background: '#2B2D30',
    fontColor: '#fff',
    borderColor: '#828384',
    fontColorLight: '#ffffff30',
  },
  worksItem: {
    background: '#191a1d',
    fontColor: '#fff',
    fontColorLight: '#ffffff80',
    tagBackground: '#27262B',
    musicBackground: '#2B2D30',
  },
  editor: { button: { background: '#FED714', fontColor: '#191A1D' } },
  actionSheet: { fontColor: '#fff', background: '#191a1d', borderColor: '#27262B' },
  messageBox: { background: '#131518', borderColor: '#27262B', inputBackground: '#28292E' },
  messages: { subjectColor: '#fff', messageColor: '#ffffff40', dateColor: '#ffffff30' },
  template: { fontColor: '#ffffff80', imageHolderBackground: '#191a1d' },
  setting: { fontColor: '#fff', borderColor: '#27262B' },
  comment: { usernameColor: '#ffffff40', contentColor: '#fff', replyColor: '#FED714' },
  commentForm: { inputBackground: '#2B2D30', placeholderColor: '#ffffff80' },
};
