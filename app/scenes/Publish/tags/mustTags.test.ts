import {
  advance,
  areMustTagsComplete,
  isSlotFull,
  labelOf,
  type MustTagEntry,
  mustTagsOf,
  optionsAt,
  replaceSlot,
  restoreChoices,
  splitContributions,
  toggleName,
} from './mustTags';

const POEMS: MustTagEntry = {
  plateId: 'p1',
  plateName: '诗_与书信',
  subTagTitle: '标签',
  datas: [
    {subTagTitle: '体裁', optionalRange: [1, 2], datas: ['诗歌', '书信', '日记']},
    {subTagTitle: '写于', optionalRange: [0, 1], datas: ['周末', '假期']},
  ],
};
const FREE: MustTagEntry = {
  plateId: 'p2',
  plateName: '随便写',
  datas: [{subTagTitle: '心情', optionalRange: [0, 3], datas: ['晴', '雨']}],
};
const HIDDEN: MustTagEntry = {plateId: 'p3', plateName: '好文转载', datas: []};
const TREE: MustTagEntry[] = [
  {name: '原创', feedCategory: 'originalFeed', subTagTitle: '版块', datas: [POEMS]},
  {...FREE, isPlate: true, feedCategory: 'originalFeed'},
  {name: '转载', feedCategory: 'reprintFeed', subTagTitle: '版块', datas: [HIDDEN]},
];

const choicesOf = (ctrbTags: string[], tags: string[]) =>
  restoreChoices(TREE, splitContributions(ctrbTags).plateIds, tags);
const COLUMN = 'interest_c1_1_海边_来信';

test.each([
  ['with its tag is restored', ['plate_p1_1_诗_与书信', COLUMN], ['原创', '书信'], ['原创', '诗_与书信', '书信']],
  ['with two tags shows "..."', ['plate_p1_1_x'], ['诗歌', '书信'], ['原创', '诗_与书信', '...']],
  ['without any of its tags still needs them', ['plate_p1_1_x'], ['别的'], ['原创', '诗_与书信', '点击选择']],
  ['without a category is restored with its tag', ['plate_p2_0_x'], ['晴'], ['随便写', '晴']],
  ['in a later category is not restored', ['plate_p3_1_x'], ['科普'], ['点击选择']],
  ['that no longer exists is not restored', ['plate_p9_1_x'], ['诗歌'], ['点击选择']],
  ['beside another plate is not restored', ['plate_p1_1_x', 'plate_p2_1_x'], ['诗歌'], ['点击选择']],
])('the choice of a plate %s', (_, ctrbTags, tags, labels) => {
  expect(choicesOf(ctrbTags, tags).selectTags.map(labelOf)).toEqual(labels);
});

test('a restored choice is sent unchanged, with full names and the other contributions', () => {
  const ctrbTags = ['plate_p1_1_诗_与书信', COLUMN, 'interest_c1_1_从前的名字'];
  const {others} = splitContributions(ctrbTags);
  const choices = choicesOf(ctrbTags, ['书信', '周末']);
  expect(choices.selectTagTitles).toEqual(['类别', '版块', '标签']);
  expect(mustTagsOf(choices, true, others)).toEqual({
    ctrbTags: ['plate_p1_1_诗_与书信', COLUMN],
    tags: ['原创', '诗_与书信', '书信', '周末'],
  });
  expect(mustTagsOf(choices, false, []).ctrbTags).toEqual(['plate_p1_0_诗_与书信']);
});

test('a tag group takes no more names than its range allows, and keeps its minimum', () => {
  const choices = advance(replaceSlot(advance(replaceSlot(restoreChoices(TREE, []), 0, TREE[0]), 0), 1, POEMS), 1);
  expect(areMustTagsComplete(choices)).toBe(false);
  const {groups} = optionsAt(TREE, choices, 2);
  const press = (...names: string[]) => names.reduce((held, name) => toggleName(held, 0, name), groups);
  const chosen = (...names: string[]) => press(...names)[0].selectDatas;
  expect(chosen('诗歌', '诗歌')).toEqual(['诗歌']);
  expect(chosen('诗歌', '书信', '日记', '诗歌')).toEqual(['书信']);
  const enough = replaceSlot(choices, 2, press('诗歌'));
  expect(areMustTagsComplete(enough)).toBe(true);
  expect(isSlotFull(enough.selectTags[2])).toBe(false);
  expect(isSlotFull(toggleName(press('诗歌', '书信'), 1, '周末'))).toBe(true);
});

test('choosing an earlier step again clears the later ones, even with the same entry', () => {
  const choices = choicesOf(['plate_p1_1_x'], ['书信']);
  expect(advance(replaceSlot(choices, 0, TREE[0]), 0).selectTags.map(labelOf)).toEqual(['原创', '点击选择']);
  // all tags of this plate are optional, so the choice is complete
  expect(areMustTagsComplete(advance(replaceSlot(choices, 0, TREE[1]), 0))).toBe(true);
});
