import type { Kind } from '../../component';
import { LineComponent } from './LineComponent';
import type { LineRecord } from './record';

export const line: Kind<LineRecord> = { Component: LineComponent };
