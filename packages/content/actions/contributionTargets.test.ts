import {mergeTargets} from './contributionTargets';

const [A, B] = ['plate_a_1_甲', 'plate_b_1_乙'];
const COLUMN = 'interest_c_1_丙';

test.each<[string, string | undefined, string[], string[], string[][], string[]]>([
  ['a notice keeps the plate that was added elsewhere', 'noticeFeed', [A], [B], [[]], [A, B]],
  ['an article has one plate: the chosen one replaces it', 'originalFeed', [A], [B], [[]], [B]],
  ['a group that was removed and added again is listed', undefined, [], [COLUMN], [[COLUMN], []], [COLUMN]],
  ['a group that others have removed stays removed', undefined, [A], [A, COLUMN], [[A, COLUMN]], [A]],
  [
    'removing an article from a class keeps it there as homework',
    undefined,
    ['classSite:homework_k_1_'],
    [],
    [['classSite_k_1_']],
    ['classSite:homework_k_1_'],
  ],
])('%s', (_, category, newest, chosen, known, places) => {
  expect(mergeTargets({category, ctrbTags: newest}, chosen, known)).toEqual(places);
});
