import type {BankCategoryTags} from '@/packages/common/contract/feedLists';
import {getDefaultCurrentTagObject, shownRows, switchTagObject, type TagObject} from './tagObjects';

const row = (titleAlias: string, ...datas: string[]) => ({titleAlias, datas});

const plated: BankCategoryTags = {
  type: 'stories',
  name: '故事',
  isPlate: true,
  datas: [row('体裁', '全部', '童话', '科幻'), row('年级', '不限', '初中')],
  subDatas: {
    科幻: [row('场景', '全部', '校园', '太空'), row('篇幅', '全部', '长篇')],
    other: [row('角色', '全部', '动物'), row('篇幅', '全部', '长篇')],
  },
};
const plain: BankCategoryTags = {
  type: 'all',
  name: '全部',
  isPlate: false,
  datas: [
    {plateName: '全部', datas: [row('隐', '一')]},
    {plateName: '习作', datas: [row('文体', '全部', '随笔'), row('篇幅', '全部', '长篇')]},
  ],
};

/** Taps tags one after the other, each given as "row=tag". */
function press(category: BankCategoryTags, tags: string[]): TagObject {
  return tags.reduce((chosen, tag) => {
    const [alias, name] = tag.split('=');
    const found = shownRows(category, chosen).find(({titleAlias}) => titleAlias === alias);
    return switchTagObject(category, chosen, found!, name);
  }, getDefaultCurrentTagObject(category));
}

test.each<[BankCategoryTags | undefined, TagObject | undefined, TagObject]>([
  [undefined, {标签: '诗歌'}, {标签: '诗歌'}],
  [plain, undefined, {plate: '全部'}],
  [plated, undefined, {体裁: '全部', 年级: '不限'}],
  [plated, {体裁: '科幻', 场景: '太空'}, {体裁: '科幻', 年级: '不限', 场景: '太空', 篇幅: '全部'}],
  [plated, {体裁: '童话'}, {体裁: '童话', 年级: '不限', 角色: '全部', 篇幅: '全部'}],
])('a category starts with the first tag of each row, unless another one is given', (category, given, chosen) => {
  expect(getDefaultCurrentTagObject(category, given)).toEqual(chosen);
});

test.each<[BankCategoryTags, string[], TagObject]>([
  [plated, ['体裁=科幻', '篇幅=长篇', '场景=校园'], {体裁: '科幻', 年级: '不限', 场景: '校园', 篇幅: '长篇'}],
  // the rows of `subDatas.other` return to their first tags when a tag of another row is tapped
  [plated, ['体裁=童话', '篇幅=长篇', '角色=动物'], {体裁: '童话', 年级: '不限', 角色: '动物', 篇幅: '全部'}],
  // a tap in another main row keeps the tags that depend on the first row
  [plated, ['体裁=科幻', '场景=太空', '年级=初中'], {体裁: '科幻', 年级: '初中', 场景: '太空', 篇幅: '全部'}],
  [plated, ['体裁=科幻', '场景=太空', '体裁=全部'], {体裁: '全部', 年级: '不限'}],
  [plain, ['plate=习作', '篇幅=长篇', '文体=随笔'], {plate: '习作', 文体: '随笔', 篇幅: '全部'}],
  [plain, ['plate=习作', 'plate=全部'], {plate: '全部', 隐: '一'}],
])('a tap on a tag changes the choice: case %#', (category, tags, chosen) => {
  expect(press(category, tags)).toEqual(chosen);
});

test('rows that depend on a tag show only while it is chosen', () => {
  const names = (category: BankCategoryTags, tags: string[]) =>
    shownRows(category, press(category, tags)).map(({titleAlias}) => titleAlias);
  expect(names(plated, [])).toEqual(['体裁', '年级']);
  expect(names(plated, ['体裁=科幻'])).toEqual(['体裁', '年级', '场景', '篇幅']);
  expect(names(plated, ['体裁=童话'])).toEqual(['体裁', '年级', '角色', '篇幅']);
  expect(names(plain, ['plate=习作'])).toEqual(['plate', '文体', '篇幅']);
  expect(names(plain, ['plate=全部'])).toEqual(['plate']);
});
