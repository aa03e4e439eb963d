/*
 * Edits a verse in a CanvasEditor and checks what becomes of the line that names its author. The
 * documents come from photoDocument or are put together from bare texts, some marked as templates
 * are, some unmarked as in older documents. `written` applies the edits and returns the editor,
 * and `textsOf` reduces its current document to the words that are compared.
 */
import { newText } from '../../component';
import { CanvasEditor } from '../canvas/CanvasEditor';
import { createArtText, type Verse } from '../kinds/artText/record';
import { barePhoto, photoDocument } from './photoDocument';
import type { DocumentComponent, PhotoDocument } from './types';

const [wangBo, duMu] = [
  { content: '落霞与孤鹜齐飞，\n秋水共长天一色。', author: '王勃', source: '滕王阁序' },
  { content: '停车坐爱枫林晚，\n霜叶红于二月花。', author: '杜牧', source: '山行' },
];
const image = { uri: 'photo.jpg', width: 1080, height: 1440 };
const opening = () => photoDocument({ template: barePhoto, image, sentence: wangBo });

const text = (id: string, words: string) =>
  ({ ...createArtText(), id, data: { text: words }, position: { x: 0, y: 0 } }) as DocumentComponent;
const documentOf = (...components: DocumentComponent[]): PhotoDocument => ({ width: 1080, height: 1440, components });

const textsOf = (bench: CanvasEditor) => bench.state.document.components.flatMap(({ data }) => data.text ?? []);

/** Changes the text of the verse that begins with 落霞 several times, as the user does in its panel. */
function written(document: PhotoDocument, ...changes: { text: string; sentence?: Verse }[]) {
  const bench = new CanvasEditor(document);
  const verse = () => bench.find(id)!;
  const { id } = document.components.find(({ data }) => data.text?.startsWith('落霞'))!;
  for (const data of changes) {
    // Empties the text first, as can happen while typing. This write must not become an undo step:
    // the table below undoes once per change and expects to be back at step 0.
    bench.write(bench.withChanged({ ...verse(), data: { ...verse().data, text: '' } } as DocumentComponent));
    // A change without `sentence` hands on the one still in the verse's data, so the author can
    // return when the old words do.
    bench.update({ ...verse(), data: { ...verse().data, ...data } } as DocumentComponent);
  }
  return bench;
}
const chosen = { text: duMu.content, sentence: duMu };
const own = { text: '今天的晚霞真好看' };
const old = '--王勃《滕王阁序》';
const verse = text('content-1', wangBo.content);
/** A verse and its author's line as versions of the app before the property `signs` saved them. */
const [unmarked, largeVerse] = [text('line', old), text('a', wangBo.content)].map((each, at) => ({
  ...each,
  style: { ...each.style, fontSize: [25, 30][at] },
})) as DocumentComponent[];
/**
 * A line already marked as belonging to `verse`. In withKnownAuthors, dashes at the start of the
 * words replace `dash` unless the words are empty, so '小明 抄' with '--' ends up with no dash and
 * counts as text of the app.
 */
const signing = (words: string, dash = '') =>
  ({ ...text('b', words), signs: { id: verse.id, dash } }) as DocumentComponent;

// Two rows hinge on the font size in unmarkedLineOf. A line at 25 before a verse at 30 gives 1.2 *
// 25 / 30 - 1 = 0 and is taken for the author's; '--阿明' is as large as the verse, gives 0.2 and is
// left alone.
it.each<[string, PhotoDocument, { text: string; sentence?: Verse }[], string]>([
  ['names the author of another verse', opening(), [chosen], '--杜牧《山行》'],
  ['is emptied when the user writes words of their own', opening(), [own], ''],
  ['stays while the text is a part of the verse', opening(), [{ text: '秋水共长天一色' }], old],
  ['returns with the verse', opening(), [own, { text: wangBo.content }], old],
  ['returns with another verse', opening(), [own, chosen], '--杜牧《山行》'],
  ['changes in an older document', documentOf(unmarked, largeVerse), [own, chosen], '--杜牧《山行》'],
  [
    'changes in an older document in which it is below the verse',
    documentOf(verse, text('author-1', '——王勃')),
    [chosen],
    '——杜牧《山行》',
  ],
  ['changes in a template', documentOf(verse, signing('王勃')), [chosen], '杜牧《山行》'],
  ['is emptied even if the author of the template wrote it', documentOf(verse, signing('小明 抄', '--')), [own], ''],
  [
    'is not confused with any other text that begins with dashes',
    documentOf(text('b', '--阿明'), verse),
    [own],
    '--阿明',
  ],
])('the line that names the author %s', (_, document, changes, line) => {
  const bench = written(document, ...changes);
  expect(textsOf(bench)).toHaveLength(2);
  expect(textsOf(bench)).toContain(line);
  // `undo` is passed without its editor, so it has to work as a bare function.
  changes.forEach(bench.undo);
  expect(bench.state.at).toBe(0);
  expect(textsOf(bench)).toEqual(textsOf(new CanvasEditor(document)));
});

it('keeps the author of a verse when the text below both changes', () => {
  const document = documentOf(verse, text('author-1', '——王勃'), text('c', newText));
  const bench = new CanvasEditor(document);
  bench.update(text('c', '海边'));
  expect(textsOf(bench)).toEqual([wangBo.content, '——王勃', '海边']);
});

it('keeps what the user wrote in place of the author when the verse changes or is deleted', () => {
  for (const document of [opening(), documentOf(verse, signing('王勃'))]) {
    const bench = new CanvasEditor(document);
    const [line] = bench.state.document.components.filter(({ data }) => data.text?.includes('王勃'));
    // From here on the line differs from what signatureOf gives, so isOfApp is false and neither
    // new words nor a deletion of the verse may touch it.
    bench.change(line.id, { data: { ...line.data, text: '小明抄于海边' } });
    const signed = bench.state.document;
    expect(textsOf(written(signed, own))).toContain('小明抄于海边');
    expect(textsOf(written(signed, own, chosen))).toContain('小明抄于海边');
    bench.remove(signed.components.find(({ data }) => data.text === wangBo.content)!.id);
    expect(textsOf(bench)).toEqual(['小明抄于海边']);
  }
});

it('deletes the author with the verse, and restores both with undo', () => {
  const bench = new CanvasEditor(opening());
  const { id } = bench.state.document.components.find(({ data }) => data.text === wangBo.content)!;
  bench.remove(id);
  expect(textsOf(bench)).toEqual([]);
  // A single undo has to bring back both texts, so the verse and its line must be removed in one
  // step.
  bench.undo();
  expect(textsOf(bench)).toHaveLength(2);
});
