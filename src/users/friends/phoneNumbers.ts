import { Tools } from '@/services/Tools';

/** Numbers of an address book as accounts have them. What stands before the last closing bracket is an area code. */
export function mobilesOf(numbers: string[]): string[] {
  return numbers
    .map((number) => number.replace(/^.*[)）]/s, '').replaceAll(/-|\+86| /g, '').trim())
    .filter((number) => Tools.isMobileValid(number));
}
