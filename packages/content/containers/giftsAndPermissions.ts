import type {GiftCounts} from '@/packages/common/contract/feedShapes';
import type {RootState} from '@/packages/common/state';
import {activeUserId, getUserPermissions, isSuperAdmin, type Memo} from '@/packages/user/selectors/session';
import {hasGroupRecordPermission, isFeedRelaGroupEditor, likeInfosByFeedId} from '../model/feed/lookups';
import {memoizeLikeInfoList, memoizeLikeUserInfoList} from '../model/memo/views';
import {feedPermissions} from './feedPermissions';

const noGifts: Partial<GiftCounts> = {};

/** Props for all pages about an article: its gifts, and the current user's permissions. */
export function giftsAndPermissions(state: RootState, memo: Memo, feedId: string, isCreator?: boolean) {
  const activeUser = activeUserId(state);
  const {userCount, giftCountDetail} = likeInfosByFeedId(state, feedId);
  return {
    likeList: memoizeLikeInfoList(state, memo, feedId),
    likeUserList: memoizeLikeUserInfoList(state, memo, feedId),
    isSysAdmin: isSuperAdmin(state, activeUser),
    likeUserCount: userCount || 0,
    giftCountDetail: giftCountDetail || noGifts,
    ...feedPermissions(getUserPermissions(state, activeUser), isCreator),
    isFeedRelaGroupEditor: isFeedRelaGroupEditor(state, feedId, activeUser),
    hasGroupRecordPermission: hasGroupRecordPermission(state, feedId, activeUser),
  };
}
