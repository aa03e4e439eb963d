/** 书香: quotations, bookplates, bookmarks, library cards. */
import { box, columns, type Design, design, drawn, photo, seal, sticker, words } from '../parts';

const ink = '#2c2a27';

export const books: Design[] = [
  design('书摘', { tags: '书香 读书 摘抄 文艺', photo: 'bookshelf', ground: '#efe7d8' }, [
    photo(0, 0, 300, 1440),
    words('“', 345, 30, { font: 221, size: 420, color: '#c98b4b' }),
    words('书是随时携带的避难所，\n翻开它，\n雨就停在了门外。', 370, 430, { font: 201, size: 60, color: ink, lineHeight: 1.75 }),
    box(372, 860, 90, 5, '#c98b4b'),
    words('读书笔记  第 37 页', 372, 900, { font: 201, size: 34, color: '#8a7c69' }),
    words('{moment(YYYY.MM.DD)}', 372, 1330, { font: 221, size: 34, color: '#8a7c69' }),
  ]),

  design('藏书票', { tags: '书香 藏书票 复古 版画', photo: 'old-books', size: [1080, 1350], ground: '#1f3b36' }, [
    box(70, 70, 940, 1210, undefined, { borderWidth: 6, borderColor: '#e6d3a3' }),
    box(92, 92, 896, 1166, undefined, { borderWidth: 2, borderColor: '#e6d3a3' }),
    words('EX LIBRIS', 540, 140, { font: 224, size: 96, color: '#e6d3a3', textAlign: 'center', room: 800 }),
    photo(220, 290, 640, 640, { borderRadius: 320, border: { borderWidth: 10, borderColor: '#e6d3a3' } }),
    sticker('animal-owl', 540, 915, 170, {}),
    words('某某藏书', 540, 1080, { font: 43, size: 112, color: '#e6d3a3', textAlign: 'center', room: 860 }),
  ]),

  design('书签', { tags: '书香 书签 竖长 国风', photo: 'orchid-leaves', size: [600, 1800], ground: '#f5f1e6' }, [
    photo(0, 760, 600, 1040),
    drawn('shape-circle', 268, 50, 64, 64, { color: '#c8bfa9' }),
    columns('幽兰生矣\n于彼朝阳', 390, 190, { font: 161, size: 104, color: '#3e4a35', lineHeight: 1.6, letterSpacing: 1.1 }),
    seal('读书', 3, 118, 620, 76),
  ]),

  design('借书卡', { tags: '书香 图书馆 怀旧 表格', photo: 'night-study', ground: '#c9b285' }, [
    box(90, 80, 900, 1280, '#fbf4df', { borderRadius: 18 }),
    photo(130, 120, 820, 420),
    words('图书借阅卡', 130, 580, { font: 202, size: 76, color: '#7c2f26' }),
    words('编号 No.0824', 950, 606, { font: 202, size: 34, color: '#7c2f26', textAlign: 'right', room: 360 }),
    ...Array.from({ length: 7 }, (_, index) => box(130, 700 + index * 88, 820, 2, '#b98c7a')),
    box(380, 700, 2, 530, '#b98c7a'),
    ...[['日期', '借了什么'], ['三月', '一个有花的下午'], ['六月', '蝉声，逾期未还'], ['九月', '月光两册'], ['十二月', '炉火与旧信'], ['{moment(M月)}', '你的名字']].map(([date, what], index) => [
      words(date, 150, 722 + index * 88, { font: index ? 'Shouji' : 202, size: index ? 50 : 36, color: ink }),
      words(what, 410, 722 + index * 88, { font: index ? 'Shouji' : 202, size: index ? 50 : 36, color: ink }),
    ]).flat(),
    seal('已阅', 9, 850, 1180, 130),
  ]),
];
