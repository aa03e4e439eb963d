/** The pictures, colours and music of the mood wall, by kind of mood (1 to 8) and by speech bubble (1 to 10). */
import { deployment } from '@/platform/deployment';

const folder = deployment.get('moodWallResources');

export const moodKinds = [1, 2, 3, 4, 5, 6, 7, 8];
export const bubbles = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];

export const moodIcon = (kind: number) => ({ uri: `${folder}/icons/${kind}.png` });
export const moodGround = (kind: number) => ({ uri: `${folder}/backgrounds/${kind}.png` });
export const bubblePicture = (bubble: number) => ({ uri: `${folder}/bubbles/${bubble}.png` });
/** Returns the URL of a tune. Each kind of mood has two tunes, `variant` 1 and 2. */
export const moodMusic = (kind: number, variant: number) => `${folder}/musics/${kind}-${variant}.mp3`;

const moodColors = ['#fef6cd', '#fcebcc', '#fae2ec', '#e3eafd', '#e8e2fd', '#f7cac9', '#ebcbfc', '#f2fee4'];
/** Returns undefined for an unknown kind of mood. */
export const moodColor = (kind: number): string | undefined => moodColors[kind - 1];

const bubbleColors = [
  '#fadd51',
  '#fef6ce',
  '#fceccd',
  '#fae2eb',
  '#e3eafd',
  '#eae2fc',
  '#f7cacb',
  '#eacbfc',
  '#f2fee4',
];
/** The first speech bubble is white, and so are unknown ones. */
export const bubbleColor = (bubble: number) => bubbleColors[bubble - 2] ?? paper;

/** Moods have light backgrounds, although the app's theme is dark, so their text has its own colours. */
export const paper = '#fff';
export const writing = '#26272b';
export const faintWriting = '#6d6a68';
