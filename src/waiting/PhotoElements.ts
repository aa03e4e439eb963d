/** The stamps that users can add to photos, by the names under which the app offers them. */
import { SvgItem } from '@/editor/stamps/badges/SvgItem';
import { Date1, Date2 } from '@/editor/stamps/dateStamps';
import { Location } from '@/editor/stamps/Location';
import { WaterMark } from '@/editor/stamps/WaterMark';

import { Logo, QR } from './ownPictures';
import { Taboo } from './Taboo';

export const PhotoElements = { Date1, Date2, Location, QR, Logo, WaterMark, Taboo, SvgItem };
