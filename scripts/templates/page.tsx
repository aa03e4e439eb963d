/** Lays the templates out and draws them, in a browser. */
import { designs } from './designs';

export { bringFonts, draw } from '../sampleWorks/page';

export const compose = () => designs;
