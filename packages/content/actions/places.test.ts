import {placesNow} from './places';

const [A, B] = ['plate_a_1_甲', 'plate_b_1_乙'];
const COLUMN = 'interest_c_1_丙';

test.each<[string, string | undefined, string[], string[], string[][], string[]]>([
  ['a notice keeps the plate that it got elsewhere', 'noticeFeed', [A], [B], [[]], [A, B]],
  ['an article changes it', 'originalFeed', [A], [B], [[]], [B]],
  ['what was taken out and put back is there', undefined, [], [COLUMN], [[COLUMN], []], [COLUMN]],
  ['what others took out stays out', undefined, [A], [A, COLUMN], [[A, COLUMN]], [A]],
  [
    'a hand-in isn’t the place on the board',
    undefined,
    ['classSite:homework_k_1_'],
    [],
    [['classSite_k_1_']],
    ['classSite:homework_k_1_'],
  ],
])('%s', (_, category, newest, chosen, known, places) => {
  expect(placesNow({category, ctrbTags: newest}, chosen, known)).toEqual(places);
});
