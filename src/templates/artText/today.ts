import dayjs from 'dayjs';

/** Replaces placeholders such as "{moment(M月D日 周几)}" with the current date in that format. */
export function withToday(text = ''): string {
  const now = dayjs();
  const weekday = '日一二三四五六'[now.day()];
  return text.replace(/\{moment\(([^]*?)\)\}/g, (_, pattern: string) =>
    now.format(pattern.replace('周几', `周${weekday}`).replace('星期几', `星期${weekday}`)),
  );
}
