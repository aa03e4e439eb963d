/** Measures a conversation of 10,000 messages that opens at its end and is scrolled back to its beginning. */
import type { Page } from 'playwright-core';

import { type OpenApp, openScreen } from '../../e2e/openApp';
import { addMessage, openConversation } from '../../server/features/chat/conversations';
import { recordWork, scriptMemory, workOfFrames } from './work';

const count = 10_000;
const [reader, writer] = [1, 12];

/** Adds messages of different lengths, which begin with "第7句". */
function fill({ service }: OpenApp): void {
  const { db, person } = service;
  const people = [person(reader)!, person(writer)!];
  const id = openConversation(db, people[0].chatId, people[1].chatId, '对话');
  const start = Date.now() - count * 60_000;
  db.transaction(() => {
    for (let line = 1; line <= count; line++) {
      const { user_id, username, avatar, chatId } = people[line % 2];
      const words = '行到水穷处，坐看云起时。'.repeat(line % 5);
      const attributes = { fromUser: { user_id, username, avatar } };
      addMessage(db, id, { sender: chatId, text: `第${line}句 ${words}`, attributes, sentAt: start + line * 60_000 });
    }
  })();
}

/** Returns the numbers of the visible messages, from top to bottom. */
const shown = (page: Page) =>
  page.evaluate(() => {
    // The first chat is still open below this one.
    const log = [...document.querySelectorAll('[role=log]')].at(-1)!;
    const { top, bottom } = log.getBoundingClientRect();
    return [...log.querySelectorAll('[dir=auto]')].flatMap((each) => {
      const place = each.getBoundingClientRect();
      const number = /^第(\d+)句/.exec(each.textContent)?.[1];
      return number && place.bottom > top && place.top < bottom ? Number(number) : [];
    });
  });

export async function measureChat(app: OpenApp) {
  fill(app);
  const page = await app.openAs(reader);
  // Opening another chat first loads the script of the screen, so that it isn't measured.
  await openScreen(page, 'chat', { toUser: app.service.person(2) });
  await page.getByRole('log').getByText('竖排会更合适').waitFor();
  const began = performance.now();
  await openScreen(page, 'chat', { toUser: app.service.person(writer) });
  await page.getByRole('log').getByText(`第${count}句`).waitFor();
  const opening = performance.now() - began;

  await page.mouse.move(200, 400);
  let first = count;
  const scrollTo = async (wanted: number) => {
    for (let idle = 0; first > wanted; idle++) {
      if (idle > 500) throw new Error(`Message ${first} is the first that can be reached`);
      await page.mouse.wheel(0, -600);
      await page.waitForTimeout(16);
      const numbers = await shown(page);
      const isWhole = numbers.every((number, index) => index === 0 || number === numbers[index - 1] + 1);
      if (!isWhole) throw new Error(`A gap or a double: ${numbers}`);
      if (numbers[0] < first) [first, idle] = [numbers[0], 0];
    }
  };
  await scrollTo(count - 500);
  const memoryAtFirst = await scriptMemory(page);
  const frames = workOfFrames(await recordWork(page, () => scrollTo(1)));
  const memory = await scriptMemory(page);
  await page.context().close();
  return { opening, longestFrame: Math.max(...frames), memoryAtFirst, memory };
}
