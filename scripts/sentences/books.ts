/** Reads the classical texts of the package "chinese-poetry" and converts them to a common format. */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/**
 * One work, or one chapter or part of a work, reduced to the same shape for every source book.
 * findAll in make.ts joins the lines into one string to match against, and gives a text with any
 * keywords in `about` a bonus of 0.15, so filling that field also changes which text wins.
 */
export interface Text {
  author: string;
  source: string;
  lines: string[];
  /** Keywords about the text, such as "送别" or "唐诗三百首". */
  about: string[];
  /** Whether the text is a song or a poem. False for prose. */
  isVerse: boolean;
  /**
   * Marks `source` as the name of a tune. make.ts collects these names and drops a trailing number
   * such as ·其二 from titles that are among them.
   */
  isSong?: boolean;
}

/**
 * Parsed JSON whose field names differ from book to book, so the compiler checks none of the names
 * used below.
 */
type Row = Record<string, any>;

/**
 * `folder` is the root of the installed package. All reading is synchronous, and a missing file or
 * invalid JSON throws and ends the run.
 */
export function readBooks(folder: string): Text[] {
  const read = (file: string): any => JSON.parse(readFileSync(join(folder, 'dist', file), 'utf8'));
  // Tests `names` against the bare file name, then joins the arrays of the matching files into one
  // list of rows.
  const readAll = (place: string, names: RegExp): Row[] =>
    readdirSync(join(folder, 'dist', place))
      .filter((name) => names.test(name))
      .flatMap((name) => read(`${place}/${name}`));
  // The result of `show` is spread last, so it replaces the defaults. A key that it returns as
  // undefined also replaces its default, whereas a key that it omits keeps it.
  const verse = (rows: Row[], show: (row: Row) => Partial<Text>): Text[] =>
    rows.map((row) => ({
      author: row.author ?? '',
      source: row.title ?? '',
      lines: row.paragraphs ?? [],
      about: row.tags ?? [],
      isVerse: true,
      ...show(row),
    }));
  // Goes through `verse` for the same defaults, but sets isVerse to false ahead of the book's own
  // fields.
  const prose = (rows: Row[], show: (row: Row) => Partial<Text>) =>
    verse(rows, (row) => ({ isVerse: false, ...show(row) }));
  // Names a chapter after its book and drops a final 篇: 学而篇 in 论语 becomes 论语·学而.
  const chapters = (book: string) => (row: Row) => ({ source: `${book}·${String(row.chapter).replace(/篇$/, '')}` });

  // The order decides ties: findAll replaces a match only if a later text has a strictly higher
  // share, so of two equal matches the book listed first supplies the author and source.
  return [
    ...verse(read('shijing/shijing.json'), ({ title, content }) => ({ source: `诗经·${title}`, lines: content })),
    ...verse(read('chuci/chuci.json'), ({ title, section, content }) => ({
      source: title === section ? title : `${section}·${title}`,
      lines: content,
    })),
    ...verse(read('caocaoshiji/caocao.json'), () => ({ author: '曹操' })),
    ...verse(readAll('quantangshi', /^poet\.tang/), () => ({})),
    ...verse(readAll('wudaishici/nantang', /^poetrys/), ({ rhythmic }) => ({ source: rhythmic, isSong: true })),
    ...verse(readAll('wudaishici/huajianji', /juan/), ({ title }) => ({ source: title, isSong: true })),
    ...verse(readAll('songci', /^ci\.song/), ({ rhythmic }) => ({ source: rhythmic, isSong: true })),
    ...verse(readAll('quantangshi', /^poet\.song/), () => ({})),
    ...verse(read('yuanqu/yuanqu.json'), () => ({})),
    ...verse(readAll('nalanxingde', /json$/), ({ para }) => ({ lines: para })),
    ...verse(
      read('mengxue/qianjiashi.json').content.flatMap((part: Row) => part.content),
      ({ author, chapter }) => ({
        author: author.replace(/^（[^）]*）/, ''),
        source: chapter,
        about: ['千家诗'],
      }),
    ),
    ...prose(read('lunyu/lunyu.json'), chapters('论语')),
    ...prose(read('sishuwujing/mengzi.json'), chapters('孟子')),
    ...prose([read('sishuwujing/daxue.json')].flat(), () => ({ source: '大学' })),
    ...prose([read('sishuwujing/zhongyong.json')].flat(), () => ({ source: '中庸' })),
    ...prose(read('youmengying/youmengying.json'), ({ content }) => ({
      author: '张潮',
      source: '幽梦影',
      lines: [content],
    })),
    ...prose(
      read('mengxue/guwenguanzhi.json').content.flatMap((part: Row) => part.content),
      ({ author, chapter }) => ({
        author: (author ?? '').split(/[：·]/).at(-1).trim(),
        source: chapter,
      }),
    ),
    ...prose([read('mengxue/zengguangxianwen.json')], ({ content }) => ({
      source: '增广贤文',
      author: '',
      lines: content.flatMap((part: Row) => part.paragraphs),
    })),
    ...prose([read('mengxue/shenglvqimeng.json')], ({ content }) => ({
      author: '车万育',
      source: '声律启蒙',
      lines: content.flatMap((part: Row) => part.content.flatMap((chapter: Row) => chapter.paragraphs)),
    })),
    ...prose([read('mengxue/qianziwen.json')], ({ paragraphs }) => ({
      author: '周兴嗣',
      source: '千字文',
      lines: paragraphs,
    })),
  ];
}
