/** Validates personal data in requests. */
import { Refusal } from '../../contracts';
import { text } from '../../input';

const sexes = new Map([
  ['male', 1],
  ['female', 2],
]);

/** Accepts "male" and "female", as well as the numbers 1 and 2 of the user record. */
export function readSex(value: unknown): number {
  const sex = sexes.get(text(value)) ?? [1, 2].find((known) => known === value);
  if (!sex) throw new Refusal('请选择您的性别');
  return sex;
}

/** Returns a valid date that isn't in the future. Dates such as "2024-02-30" are refused. */
export function readBirthday(value: unknown, now: number): string {
  const day = text(value);
  const time = /^\d{4}-\d{2}-\d{2}$/.test(day) ? Date.parse(day) : NaN;
  const isReal = !Number.isNaN(time) && new Date(time).toISOString().startsWith(day);
  // Allows one more day, because the user may be in a time zone where the next day has begun.
  if (!isReal || time > (now + 86400) * 1000) throw new Refusal('请设置您的生日');
  return day;
}
