import { readFont } from '../server/features/fonts/fontFiles';
import { suppliedFonts } from '../src/services/suppliedFonts';
import { servePage } from './servePage';

it('shows common characters in every font, with a fallback font if necessary', async () => {
  const fonts = suppliedFonts((path) => path);
  const host = await servePage(
    '',
    Object.fromEntries(
      fonts.map(({ id, url }) => [url!, async (_request, response) => response.end(await readFont(id as never))]),
    ),
  );
  try {
    const page = await host.open();
    const lost = await page.evaluate(async (records) => {
      const canvas = new OffscreenCanvas(60, 60).getContext('2d')!;
      const characters: string[] = [];
      for (const { id, name, url } of records) {
        document.fonts.add(await new FontFace(`font${id}`, `url(${url})`).load());
        canvas.font = `40px font${id}`;
        for (const character of '你我她们花·—') {
          canvas.clearRect(0, 0, 60, 60);
          canvas.fillText(character, 10, 45);
          if (!canvas.getImageData(0, 0, 60, 60).data.some(Boolean)) characters.push(`${name} ${character}`);
        }
      }
      return characters;
    }, fonts);
    expect(lost).toEqual([]);
  } finally {
    await host.close();
  }
});
