/** @jest-environment node */
import storage from 'expo-sqlite/kv-store';
import {type ActionPayloads, type ActionType, action} from '@/packages/common/actions';
import {articleById, feedById, feedDetailById, feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {feedTransformer, groupTransformer} from '@/packages/content/model/persistTransforms';
import {Feed} from '@/packages/content/model/records/feed/Feed';
import {persistTransformer} from '@/packages/user/persistTransform';
import {UserDetail} from '@/packages/user/records/UserDetail';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {getUserFollowStatus} from '@/packages/user/selectors/people';
import {createAppStore} from './createAppStore';
import {startPersistence} from './persistence';

const {texts} = storage as unknown as {texts: Map<string, string>};

/** `SECRET` marks everything that only the user "a" may see, `UNSENT` what he hasn't sent. */
const SECRET = '只给小满看的';
const UNSENT = '小满没有发出的';

type Told = {[T in ActionType]: [type: T, payload: ActionPayloads[T]]}[ActionType];

const login = (id: string): Told => [
  'LOGIN_SUCCEED',
  {
    userInfo: new UserInfo({id, token: id, phone: id === 'a' ? SECRET : ''}),
    userDetail: new UserDetail({id: `${id}1`}),
  },
];
const feed = (id: string, fields = {}) => new Feed({id, title: SECRET, articleId: `${id} text`, ...fields});
const published = new Feed({id: 'public', title: '大家的文章', articleId: 'public text'});

const shown: Told[] = [
  [
    'ADD_FEED_DETAIL',
    {
      feedId: 'public',
      feedDetail: {
        feed: published,
        currArticle: {id: 'public text', content: '大家的正文'},
        draft: {id: 'pending', content: SECRET},
      },
    },
  ],
  [
    'ADD_FEEDLIST_DATAS',
    {
      feeds: [
        feed('private', {privacy: true}),
        feed('homework', {subCategory: 'homework'}),
        feed('notice', {category: 'noticeFeed'}),
        feed('anonymous', {anonymousFlag: true}),
        feed('never published', {articleId: undefined}),
      ],
    },
  ],
  ['ADD_FEED_ARTICLE_BY_ID', {article: {id: 'private text', content: SECRET}}],
  ['ADD_HOMEWORK_SEARCH_FEEDS', {dataType: 'homeworkFeed', feedIds: [SECRET]}],
  ['ADD_USER_FAV_FEEDS', {userId: 'a', feeds: [{id: SECRET}]}],
  ['ADD_COMMENTS', {comments: [{id: 'c1', text: SECRET, likeFlag: true}]}],
  ['ADD_USER_TIMELINE_DATAS', {userId: 'a', datas: [{id: 't1', message: SECRET}]}],
  ['ADD_FOLLOWEE_DATAS', {userId: 'a', page: 0, result: {datas: [{feedId: SECRET}]}}],
  ['ADD_CORPUS_INFOS', {corpusList: [{id: 'k1', name: SECRET}]}],
  [
    'ADD_GROUP_INFOS',
    {
      groupInfos: [
        {id: 'class', subType: 'classSite', name: SECRET},
        {id: 'column', subType: 'interest', name: '专栏', inviteCode: SECRET},
      ],
    },
  ],
  ['UPDATE_GROUP_NOTICE', {groupId: 'column', notices: [{objectId: 'n1', content: SECRET}]}],
  ['ADD_USER_PENNAME_OF_GROUP', {groupId: 'column', penNameInfos: [{userId: 'a', penName: SECRET}]}],
  ['FETCH_I_CAN_MANAGE_GROUP', {userId: 'a', groupIdAndDatas: [{id: SECRET}], totalCnt: 3}],
  ['ON_PERMISSION_LOADED', {userId: 'a', perms: {permissions: {[SECRET]: true}}}],
  ['UPDATE_USER_WALLET', {userId: 'a', wallet: {monthCount: {[SECRET]: {}}}}],
  ['FETCH_ACTIVE_USER_FOLLOWSTATUS', {data: [{userId: 'c', status: 'followed'}]}],
  ['REQUEST_CACHE_ADD', {key: 'k', answer: SECRET, at: Date.now()}],
  ['FORM_CHANGE', {form: 'publish', fields: {title: SECRET}}],
  ['JOIN_GROUP_VIA_INVITE_CODE', {userId: 'a', result: {name: SECRET}}],
];

const written: Told[] = [
  [
    'CREATE_LOCAL_FEED',
    {
      userId: 'a',
      operType: 'create',
      feed: {id: 'own', title: UNSENT, privacy: true, tags: ['日记'], creatorId: 'a'},
      article: {id: 'own text', content: UNSENT},
    },
  ],
  ['CREATE_LOCAL_DRAFT', {draftId: 'own', userId: 'a'}],
  ['UPDATE_LOCAL_FEED', {userId: 'a', operType: 'update', feedId: 'public', article: {id: 'new', content: UNSENT}}],
];

async function run() {
  const store = createAppStore();
  const secureStore = {get: async () => undefined, set: async () => {}, remove: async () => {}};
  const transforms = [persistTransformer({secureStore}), feedTransformer(), groupTransformer()];
  const {restored, flush} = startPersistence(store, transforms);
  await restored;
  const tell = (...told: Told[]) => {
    for (const [type, payload] of told) store.dispatch(action(type, payload as never));
  };
  return {tell, flush, state: store.getState};
}

type State = ReturnType<Awaited<ReturnType<typeof run>>['state']>;

const open = (state: State) => JSON.stringify({...state, feed: state.feed.remove('unsent')});

beforeEach(() => texts.clear());

test.each<[string, Told]>([
  ['the user signs out', ['LOGIN_OUT', {}]],
  ['another user signs in', login('b')],
  ['another user has registered', ['LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: 'b'}]],
  ['the saved session of another user is restored', ['REHYDRATE', {user: {activeUser: 'b'}}]],
])(
  'when %s, the last user’s private data is removed, and his unsent texts return when he signs in again',
  async (_, leave) => {
    const {tell, state} = await run();
    tell(login('a'), ...shown, ...written);
    for (const word of [SECRET, UNSENT]) expect(open(state())).toContain(word);
    tell(leave);
    for (const word of [SECRET, UNSENT]) expect(open(state())).not.toContain(word);
    expect(getUserFollowStatus(state(), 'c')).toBeUndefined();
    expect(feedDetailById(state(), 'public')).toMatchObject({
      title: '大家的文章',
      content: '大家的正文',
      draft: undefined,
    });

    tell(login('b'));
    expect(getUserFeedDrafts(state(), 'a')).toEqual([]);
    expect([feedById(state(), 'own').id, articleById(state(), 'own text').id]).toEqual([undefined, undefined]);
    tell(login('a'));
    expect(getUserFeedDrafts(state(), 'a').map(({content}) => content)).toEqual([UNSENT, UNSENT]);
    expect(feedDraftDetailInfoById(state(), 'own')).toMatchObject({privacy: true, tags: ['日记']});
  },
);

test('after a sign-out the device stores nothing private but unsent texts', async () => {
  const first = await run();
  first.tell(login('a'), ...shown, ...written);
  await first.flush();
  const before = new Map(texts);
  expect([...texts.values()].join()).toContain(SECRET);
  first.tell(['LOGIN_OUT', {}]);
  await first.flush();
  expect([...texts.values()].join()).not.toContain(SECRET);

  // restore the old version of all slices but `user`, as if the app had ended after saving only that slice
  for (const [key, text] of before) if (key !== 'wexa_prod:user') texts.set(key, text);
  const second = await run();
  for (const word of [SECRET, UNSENT]) expect(open(second.state())).not.toContain(word);
  await second.flush();
  expect([...texts.values()].join()).not.toContain(SECRET);

  const third = await run();
  third.tell(login('a'));
  expect(getUserFeedDrafts(third.state(), 'a').map(({content}) => content)).toEqual([UNSENT, UNSENT]);
});

test('clearing the cache deletes only the current user’s drafts', async () => {
  const {tell, state} = await run();
  tell(login('a'), ...written, login('b'));
  tell([
    'UPDATE_LOCAL_FEED',
    {userId: 'b', operType: 'update', feedId: 'public', article: {id: 'b text', content: '草稿'}},
  ]);
  tell(['WEXA_APP_RESET', {}], login('b'));
  expect(getUserFeedDrafts(state(), 'b')).toEqual([]);
  tell(login('a'));
  expect(getUserFeedDrafts(state(), 'a')).toHaveLength(2);
});

test('signing in keeps public content that a visitor has read, but not his follows and cached responses', async () => {
  const {tell, state} = await run();
  tell(...shown);
  tell(login('b'));
  expect(feedDetailById(state(), 'public').content).toBe('大家的正文');
  expect(state().comment.commentById.size).toBe(1);
  expect(getUserFollowStatus(state(), 'c')).toBeUndefined();
  expect(state().requestCache).toEqual({});
});

test('a response that arrives after the sign-out deletes the draft of the sent text, and the next user doesn’t see the text', async () => {
  const {tell, state} = await run();
  tell(login('a'), ...written, login('b'));
  const answer = {
    feed: feed('sent', {feedType: 'article', privacy: true}),
    article: {id: 'sent text', content: SECRET},
  };
  tell(
    ['POST_FEED_SUCCESS', {...answer, userId: 'a', draftFeedId: 'own', draftArticleId: 'own text'}],
    ['DELETE_LOCAL_DRAFT', {draftId: 'own', userId: 'a'}],
  );
  expect(open(state())).not.toContain(SECRET);
  tell(login('a'));
  expect(getUserFeedDrafts(state(), 'a').map(({feedId}) => feedId)).toEqual(['public']);
});
