/*
 * Ties date records to their renderer, without a `fit`.
 */
import type { Kind } from '../../component';
import { DateComponent } from './DateComponent';
import type { DateRecord } from './record';

export const date: Kind<DateRecord> = { Component: DateComponent };
