import {Container, type ContainerSpec, type GivenBy, type Injecting, type Shows} from '@/packages/common/Container';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import {activeUserId, getUserPermissions, isSuperAdmin, type Memo} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {hasGroupRecordPermission, isFeedRelaGroupEditor, likeInfosByFeedId} from '../model/feed/lookups';
import {memoizeFeedDetailById, memoizeLikeInfoList, memoizeLikeUserInfoList} from '../model/memo/views';
import {getPassPropValue} from '../model/utils/contentUtils';
import {feedPermissions} from './feedPermissions';
import {injectedPropsOf} from './injected';

export interface MemoizeFeedProps {
  feedId: string;
  platform?: string;
}

interface PageMemo {
  views: Memo;
  /** Read once for each page. */
  injected?: object;
}

const noGifts = {};

const feedPage = {
  memo: () => ({views: new Map()}),
  props: (state, own, memo) => {
    const feedId = getPassPropValue(own, 'feedId');
    const activeUser = activeUserId(state);
    const detail = memoizeFeedDetailById(state, memo.views, feedId, getPassPropValue(own, 'platform') || 'web');
    const likes = likeInfosByFeedId(state, feedId);
    memo.injected ??= injectedPropsOf(state, own);
    return {
      ...detail,
      ...memo.injected,
      likeList: memoizeLikeInfoList(state, memo.views, feedId),
      likeUserList: memoizeLikeUserInfoList(state, memo.views, feedId),
      isSysAdmin: isSuperAdmin(state, activeUser),
      likeUserCount: likes.userCount || 0,
      giftCountDetail: likes.giftCountDetail || noGifts,
      ...feedPermissions(getUserPermissions(state, activeUser), detail.isCreator),
      isFeedRelaGroupEditor: isFeedRelaGroupEditor(state, feedId, activeUser),
      hasGroupRecordPermission: hasGroupRecordPermission(state, feedId, activeUser),
    };
  },
  injectedProps: 'none',
  actions: {...ContentActions, fetchUserPermissions, fetchUserInfo},
} satisfies ContainerSpec<MemoizeFeedProps & Injecting, PageMemo>;
export type MemoizeFeedGiven = GivenBy<typeof feedPage>;

/** One article with its author, reviews and gifts; a change elsewhere doesn't draw it again. */
export const MemoizeFeedContainer = <View,>(own: MemoizeFeedProps & Shows<View>) => (
  <Container spec={feedPage} {...own} />
);
