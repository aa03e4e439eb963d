import type { EditCallback } from '../component';

/**
 * What the controls of one value take. They read the starting value once, when they are made, and report
 * `{ [name]: value }`: previews while they move, and the value to keep with the final flag.
 */
export interface ControlProps<Value> {
  name: string;
  subject?: string;
  initValue?: Value;
  onChange?: EditCallback;
}
