/** The handles around a selected component, and the menu that one of them opens. */
import { icon } from './panels.mjs';

/** Handles are yellow discs, so their icons are dark. */
const handle = (name, drawn) => {
  const picture = icon(name, 22, `<g stroke="#191a1d" stroke-width="2">${drawn}</g>`);
  return { ...picture, colours: 32 };
};

/** Two sheets, one on top of the other. */
const sheets = '<path d="m12 4 8 4.5-8 4.5-8-4.5z"/>';

export const handles = [
  handle('photo_close', '<path d="M8 8l8 8M16 8l-8 8"/>'),
  handle('photo_edit', '<g stroke-width="2.6"><path d="M7 12h.01M12 12h.01M17 12h.01"/></g>'),
  handle('photo_rotate', '<path d="M16.6 9.2A5.4 5.4 0 1 0 17.4 12"/><path d="M17.2 6v3.4h-3.4"/>'),

  icon('pe_toolbar_layer_up', 18, `${sheets}<path d="M12 21v-5M9.5 18l2.5-2.5 2.5 2.5M4 13l3 1.7M20 13l-3 1.7"/>`),
  icon('pe_toolbar_layer_down', 18, `${sheets}<path d="M12 15.5v5M9.5 18.5 12 21l2.5-2.5M4 13l3 1.7M20 13l-3 1.7"/>`),
  icon('pe_toolbar_fine_tune', 18, '<path d="M12 3v18M3 12h18M9.5 5.5 12 3l2.5 2.5M9.5 18.5 12 21l2.5-2.5M5.5 9.5 3 12l2.5 2.5M18.5 9.5 21 12l-2.5 2.5"/>'),
  icon('pe_toolbar_replace', 18, '<path d="M4 9.5h14M15 6l3.5 3.5M20 14.5H6M9 18l-3.5-3.5"/>'),
  icon('pe_toolbar_edit_photo', 18, '<rect x="4" y="4" width="16" height="16" rx="2"/><path d="m4 16 4.5-4.5 3.5 3.5 2.5-2.5L20 17"/><circle cx="15" cy="8.8" r="1.3"/>'),
  icon('pe_toolbar_copy', 18, '<rect x="8.5" y="8.5" width="11.5" height="11.5" rx="2"/><path d="M15.5 5.5A1.5 1.5 0 0 0 14 4H6a2 2 0 0 0-2 2v8a1.5 1.5 0 0 0 1.5 1.5"/>'),
];
