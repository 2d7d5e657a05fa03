import type {Sent} from '../records/feed/Draft';
import {type BackendVersion, type LocalVersion, nextStep, type Step} from './nextStep';

const [ONE, TWO] = ['2026-01-01T00:00:00.000Z', '2026-01-02T00:00:00.000Z'];
const begun: LocalVersion = {words: '桂花\n一二', savedAt: ONE};
const edited: LocalVersion = {...begun, publishedId: 'v1'};
const sent: Sent = {as: 'draft', words: '桂花\n一'};
const published: Sent = {...sent, as: 'article'};

type Case = [what: string, step: Step, here: LocalVersion | undefined, there?: BackendVersion, wanted?: 'article'];

const cases: Case[] = [
  ['deleted', 'nothing', undefined],
  ['emptied', 'nothing', {...begun, words: '\n'}],
  ['saved', 'nothing', {...begun, isSaved: true}],
  ['new', 'send', {...begun, savedAt: undefined, isNew: true}],
  ['new, and the first answer was lost', 'ask', {...begun, savedAt: undefined, isNew: true, sent}],
  ['typed on since it was saved', 'ask', begun],
  ['as the backend has it', 'send', begun, {draft: {words: '桂花\n一', savedAt: ONE}}],
  ['written on elsewhere', 'choose', begun, {draft: {words: '桂花\n那里', savedAt: TWO}}],
  ['written on elsewhere, without a version here', 'choose', {words: '新'}, {draft: {words: '旧', savedAt: ONE}}],
  ['saved although the answer was lost', 'send', {...begun, sent}, {draft: {words: '桂花\n一', savedAt: TWO}}],
  ['the same on both devices', 'send', begun, {draft: {words: begun.words, savedAt: TWO}}],
  ['deleted elsewhere and typed on here', 'send', begun, {}],
  ['published elsewhere', 'end', begun, {article: {id: 'v1', words: begun.words}}],
  ['published elsewhere with other words', 'choose', begun, {article: {id: 'v1', words: '桂花\n那里'}}],
  ['published elsewhere, and emptied since', 'send', begun, {article: {id: 'v1', words: ''}}],
  [
    'published although the answer was lost',
    'end',
    {...begun, sent: published},
    {article: {id: 'v1', words: begun.words}},
  ],
  [
    'published, and to be published again',
    'send',
    {...begun, sent: published},
    {article: {id: 'v1', words: begun.words}},
    'article',
  ],
  ['the same, typed on since', 'send', {...begun, sent: published}, {article: {id: 'v1', words: '桂花\n一'}}],
  ['never published', 'send', {...begun, isSaved: true, sent: published}, {draft: {words: '桂花\n一', savedAt: ONE}}],
  ['in conflict', 'choose', {...begun, hasConflict: true}, {}],
  ['an article that is edited', 'send', edited, {article: {id: 'v1', words: '桂花\n一'}}],
  ['to be published while it is saved', 'ask', {...edited, isSaved: true}, undefined, 'article'],
  ['to be published as it was', 'send', edited, {article: {id: 'v1', words: '桂花\n一'}}, 'article'],
  ['to be published over a newer article', 'choose', edited, {article: {id: 'v2', words: '桂花\n那里'}}, 'article'],
  [
    'a draft beside a newer article, which only a publish would replace',
    'send',
    edited,
    {article: {id: 'v2', words: '桂花\n那里'}, draft: {words: '桂花\n一', savedAt: ONE}},
  ],
];

test.each(cases.map(one => [one[0], one] as const))(
  'nextStep returns the right step for a text: %s',
  (_what, [, step, here, there, wanted]) => expect(nextStep(here, there, wanted)).toBe(step),
);
