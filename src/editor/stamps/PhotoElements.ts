/** The stamps by the names that they are offered under. */
import { SvgItem } from './badges/SvgItem';
import { Date1, Date2 } from './dateStamps';
import { Location } from './Location';
import { Logo, QR } from './ownPictures';
import { Taboo } from './Taboo';
import { WaterMark } from './WaterMark';

export const PhotoElements = { Date1, Date2, Location, QR, Logo, WaterMark, Taboo, SvgItem };
