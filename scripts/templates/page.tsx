/** The page on which a browser lays out the catalogue's templates and renders their previews. */
import { designs } from './designs';

export { bringFonts, draw } from '../sampleWorks/page';

export const compose = () => designs;
