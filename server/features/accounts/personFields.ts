/** Reads what a request says of a person. */
import { Refusal } from '../../contracts';
import { text } from '../../input';

const sexes = new Map([
  ['male', 1],
  ['female', 2],
]);

/** By its name, or as the person's record has it. */
export function readSex(value: unknown): number {
  const sex = sexes.get(text(value)) ?? [1, 2].find((known) => known === value);
  if (!sex) throw new Refusal('请选择您的性别');
  return sex;
}

/** A day that was: "2024-02-30" never was. */
export function readBirthday(value: unknown, now: number): string {
  const day = text(value);
  const time = /^\d{4}-\d{2}-\d{2}$/.test(day) ? Date.parse(day) : NaN;
  const isReal = !Number.isNaN(time) && new Date(time).toISOString().startsWith(day);
  // A day ahead: east of us it has begun already.
  if (!isReal || time > (now + 86400) * 1000) throw new Refusal('请设置您的生日');
  return day;
}
