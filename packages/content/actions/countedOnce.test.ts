/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {follow, unfollow} from '@/packages/user/actions/follows';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {userDetailById} from '@/packages/user/selectors/session';
import {feedById} from '../model/feed/lookups';
import {getGroupById} from '../model/group/selectors';
import {timelineById} from '../model/timeline/selectors';
import * as actions from '.';
import {failNextCall} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

let backend: Backend;
let store: TestStore;
const state = () => store.getState();
const run = (create: any, params: object) => outcome(bindActionCreator(create, store.dispatch) as any, params as any);

const column = groupOf('海边来信');
const ownClass = groupOf('初中2班', '纸鹤中学');
const article = {feedId: feedOf('外婆的秤')};
const friend = {userId: idFromName('沈砚秋')};

interface Counted {
  func: string;
  create: any;
  params: () => object;
  load: () => Promise<unknown>;
  count: () => unknown;
}

const ofGroup = (groupId: string) => ({
  load: () => store.dispatch(actions.fetchGroupsByIdList({groupIds: [groupId], noCache: true})),
  count: () => {
    const {articleCnt, followerCount, memberCnt} = getGroupById(state(), groupId);
    return [articleCnt, followerCount, memberCnt];
  },
});

const ofFeed = {
  load: () => store.dispatch(actions.fetchFeedContent(article)),
  count: () => {
    const {favCount, repostCount, commentCount, totalCommentCount} = feedById(state(), article.feedId);
    return [favCount, repostCount, commentCount, totalCommentCount];
  },
};

const ofFriend = {
  load: () => store.dispatch(fetchUserInfo({...friend, noCache: true})),
  count: () => userDetailById(state(), friend.userId).followerCount,
};

const entry = () => backend.db.find('Status', {type: 'postFeed', inboxType: 'timeline'})[0].objectId;
const ofEntry = {
  load: () => store.dispatch(actions.fetchTimelineDetail({statusId: entry()})),
  count: () => timelineById(state(), entry()).likeCount,
};

const placed = () => backend.db.find('Status', {group: column, inboxType: 'default'})[0];
const said = {parentId: article.feedId, text: '再读一遍', abstract: '再读一遍', parentType: 'feed', atUsers: []};

const forward = {message: '看', atUsers: [], syncToCommentFlag: true};

const changes: [name: string, who: string, ...Counted[]][] = [
  [
    'removing an article from a column',
    '陆听潮',
    {
      func: 'wexaDeleteContributionByFeedId',
      create: actions.deleteContributionByFeedId,
      params: () => ({groupId: column, feedId: placed().content, statusId: placed().objectId}),
      ...ofGroup(column),
    },
  ],
  [
    'following and unfollowing a column',
    '唐果',
    {func: 'wexaFollowGroup', create: actions.followGroup, params: () => ({groupId: column}), ...ofGroup(column)},
    {func: 'wexaUnfollowGroup', create: actions.unfollowGroup, params: () => ({groupId: column}), ...ofGroup(column)},
  ],
  [
    'removing a member from a class',
    '沈砚秋',
    {
      func: 'wexaRemoveGroupMembers_2',
      create: actions.deleteGroupMembers,
      params: () => ({groupId: ownClass, removedList: [idFromName('唐果')]}),
      ...ofGroup(ownClass),
    },
  ],
  [
    'following and unfollowing a user',
    '叶知微',
    {func: 'wexaFollow', create: follow, params: () => friend, ...ofFriend},
    {func: 'wexaUnfollow', create: unfollow, params: () => friend, ...ofFriend},
  ],
  [
    'favouriting, forwarding and commenting on an article',
    '顾北辰',
    {func: 'wexaAddFeedFav', create: actions.addFeedFav, params: () => article, ...ofFeed},
    {func: 'wexaDeleteFeedFav', create: actions.deleteFeedFav, params: () => article, ...ofFeed},
    {func: 'wexaRepostFeed', create: actions.repostFeed, params: () => ({...article, ...forward}), ...ofFeed},
    {func: 'wexaPostComment', create: actions.publishComment, params: () => said, ...ofFeed},
    {
      func: 'wexaDeleteComment',
      create: actions.deleteComment,
      params: () => ({commentId: backend.db.first('Comment', {text: said.text})!.objectId}),
      ...ofFeed,
    },
  ],
  [
    'liking a timeline entry and removing the like',
    '唐果',
    {func: 'wexaLikeTimeline', create: actions.likeTimeline, params: () => ({statusId: entry()}), ...ofEntry},
    {func: 'wexaUnlikeTimeline', create: actions.unlikeTimeline, params: () => ({statusId: entry()}), ...ofEntry},
  ],
];

describe.each(['sent twice at once', 'retried after a lost response'])('a change %s', way => {
  test.each(changes)('is counted once: %s', async (_, who, ...steps) => {
    ({backend, store} = await startContent(who));
    for (const {func, create, params, load, count} of steps) {
      await load();
      await settle();
      const before = count();
      const asked = params();
      if (way.startsWith('sent')) {
        const ends = await Promise.all([run(create, asked), run(create, asked)]);
        expect([func, ...ends.map(({ok}) => ok)]).toEqual([func, true, true]);
      } else {
        failNextCall(backend, func, 'cut off');
        expect(await run(create, asked)).toMatchObject({ok: false});
        expect(await run(create, asked)).toMatchObject({ok: true});
      }
      await settle();
      const held = count();
      expect(held).not.toEqual(before);
      await load();
      expect([func, held]).toEqual([func, count()]);
    }
  });
});
