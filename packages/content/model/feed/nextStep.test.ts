import type {SentText} from '../records/feed/Draft';
import {type BackendVersion, type LocalVersion, nextStep, type SaveStep} from './nextStep';

const [ONE, TWO] = ['2026-01-01T00:00:00.000Z', '2026-01-02T00:00:00.000Z'];
const begun: LocalVersion = {words: '桂花\n一二', savedAt: ONE};
const edited: LocalVersion = {...begun, publishedId: 'v1'};
const sent: SentText = {as: 'draft', words: '桂花\n一'};
const published: SentText = {...sent, as: 'article'};

type Case = [
  what: string,
  step: SaveStep,
  local: LocalVersion | undefined,
  backend?: BackendVersion,
  wanted?: 'article',
];

const cases: Case[] = [
  ['was deleted', 'nothing', undefined],
  ['was emptied', 'nothing', {...begun, words: '\n'}],
  ['is saved', 'nothing', {...begun, isSaved: true}],
  ['is new', 'send', {...begun, savedAt: undefined, isNew: true}],
  ['is new, and was sent without a response', 'ask', {...begun, savedAt: undefined, isNew: true, sent}],
  ['was changed since it was saved', 'ask', begun],
  ['is based on the current draft', 'send', begun, {draft: {words: '桂花\n一', savedAt: ONE}}],
  ['was also changed on another device', 'choose', begun, {draft: {words: '桂花\n那里', savedAt: TWO}}],
  [
    'differs from the backend’s draft, and has no `savedAt`',
    'choose',
    {words: '新'},
    {draft: {words: '旧', savedAt: ONE}},
  ],
  ['was saved, although the response was lost', 'send', {...begun, sent}, {draft: {words: '桂花\n一', savedAt: TWO}}],
  ['has the same words on another device', 'send', begun, {draft: {words: begun.words, savedAt: TWO}}],
  ['was deleted on another device and changed on this one', 'send', begun, {}],
  ['was published on another device', 'end', begun, {article: {id: 'v1', words: begun.words}}],
  ['was published on another device with other words', 'choose', begun, {article: {id: 'v1', words: '桂花\n那里'}}],
  ['was published on another device, and whose article was deleted', 'send', begun, {article: {id: 'v1', words: ''}}],
  [
    'was published, although the response was lost',
    'end',
    {...begun, sent: published},
    {article: {id: 'v1', words: begun.words}},
  ],
  [
    'was published without a response, and is to be published again',
    'send',
    {...begun, sent: published},
    {article: {id: 'v1', words: begun.words}},
    'article',
  ],
  [
    'was published without a response, and was changed since',
    'send',
    {...begun, sent: published},
    {article: {id: 'v1', words: '桂花\n一'}},
  ],
  [
    'was sent to be published, but is still a draft',
    'send',
    {...begun, isSaved: true, sent: published},
    {draft: {words: '桂花\n一', savedAt: ONE}},
  ],
  ['is in conflict', 'choose', {...begun, hasConflict: true}, {}],
  ['changes a published article', 'send', edited, {article: {id: 'v1', words: '桂花\n一'}}],
  ['is saved as a draft, and is to be published', 'ask', {...edited, isSaved: true}, undefined, 'article'],
  [
    'changes a published article, and is to be published',
    'send',
    edited,
    {article: {id: 'v1', words: '桂花\n一'}},
    'article',
  ],
  [
    'is to be published, but would replace a newer article',
    'choose',
    edited,
    {article: {id: 'v2', words: '桂花\n那里'}},
    'article',
  ],
  [
    'is based on the current draft, while there is also a newer article',
    'send',
    edited,
    {article: {id: 'v2', words: '桂花\n那里'}, draft: {words: '桂花\n一', savedAt: ONE}},
  ],
];

test.each(cases.map(one => [one[1], one[0], one] as const))(
  'nextStep returns "%s" for a text that %s',
  (step, _what, [, , local, backend, wanted]) => expect(nextStep(local, backend, wanted)).toBe(step),
);
