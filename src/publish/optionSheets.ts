/** The lists of options for publishing a work, and the labels that the form shows for the selected options. */
import type { OptionValue, SelectorSection } from '@/models/selector';
import type { PublishChoices, SaveOption, TemplateOption } from '@/templates/draftRecords';

import { fittingTemplateOptions } from './choices';

type Words<Value extends OptionValue> = [value: Value, subject: string][];

export interface Sheet {
  title: string;
  options: SelectorSection[];
}

const section = <Value extends OptionValue>(title: string, words: Words<Value>, chosen: Value): SelectorSection => ({
  section: title,
  options: words.map(([value, subject]) => ({ value, subject, selected: value === chosen })),
});

const single = <Value extends OptionValue>(title: string, words: Words<Value>, chosen: Value): Sheet => ({
  title,
  options: [section(title, words, chosen)],
});

const results: Record<SaveOption, string> = {
  0: '发布成功',
  1: '发布和保存本地相册成功',
  2: '已保存到本地相册',
};

/**
 * Returns what the author is told when the work has been published or saved. The pro edition publishes everything
 * privately.
 */
export const resultOf = (saveOption: SaveOption): string =>
  globalThis.isAppPro && saveOption !== 2 ? `${results[saveOption]}，仅自己可见` : results[saveOption];

const privacy: Words<boolean> = [
  [true, '公开'],
  [false, '不公开'],
];

const saving: Words<SaveOption> = [
  [0, '仅发布到Quillet'],
  [1, '发布到Quillet并保存到本地'],
  [2, '仅保存到本地'],
];

const originality: Words<number> = [
  [1, '图文原创'],
  [2, '图片原创'],
  [3, '文字原创'],
];

const sharing: Words<number> = [
  [0, '可以下载转发'],
  [1, '不可以下载转发'],
];

const templates: Words<TemplateOption> = [
  [0, '不保存'],
  [1, '保存并公开使用'],
  [2, '保存仅自己使用'],
  [3, '保存到草稿箱'],
];

/** Returns the labels of all selected options. */
export const chosenWords = ({ options }: Sheet): string =>
  options.flatMap((each) => each.options.filter(({ selected }) => selected).map(({ subject }) => subject)).join('，');

export const privacySheet = ({ isPublic }: PublishChoices) => single('是否公开', privacy, isPublic);

export const saveSheet = ({ saveOption }: PublishChoices) => single('发布设置', saving, saveOption);

export function templateSheet({ saveOption, templateOption }: PublishChoices) {
  const fitting = fittingTemplateOptions[saveOption];
  return single(
    '保存模板',
    templates.filter(([option]) => fitting.includes(option)),
    templateOption,
  );
}

export const originalSheet = ({ originalOption, shareOption }: PublishChoices): Sheet => ({
  title: '原创设置',
  options: [section('原创设置', originality, originalOption), section('下载转发', sharing, shareOption)],
});

/** Returns the labels for originality and sharing, shortened to fit into a row of the form. */
export const originalWords = (choices: PublishChoices): string =>
  choices.originalOption === 0 ? '' : chosenWords(originalSheet(choices)).replace('不可以', '不可');
