import { readFile } from 'node:fs/promises';

import { hashSecret, isSecret } from './passwords';

test("checking many passwords doesn't block reading files", async () => {
  const kept = await hashSecret('clearly');
  let compared = 0;
  const tries = Array.from({ length: 20 }, async (_, index) => {
    const isRight = await isSecret(index === 19 ? 'clearly' : 'wrong', kept);
    compared++;
    return isRight;
  });
  await readFile(__filename);
  expect(compared).toBeLessThan(10);
  expect((await Promise.all(tries)).indexOf(true)).toBe(19);
});
