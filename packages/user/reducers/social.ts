import {createReducer, type Handlers} from '@/packages/common/actions';
import {timeOf} from '@/packages/common/dateFormat';
import {addPage} from '@/packages/common/paging';
import {isPlainObject, reuseEqual} from '@/packages/common/reuseEqual';
import type {ParentInfo} from '@/packages/common/sharedActions';
import {IntegralDetail} from '../records/IntegralDetail';
import {type CommentOrReviewRow, UserState} from '../records/UserState';
import {arrayOrEmpty, changeEntry, idsOf, numberOr, objectsOf, withIds} from './changes';
import {educationHandlers} from './education';
import {followHandlers} from './follows';
import {mergeDetailFields} from './profiles';
import {starHandlers} from './stars';

/** Adds only the entries that are older than all stored ones: newer ones would be in the wrong position. */
function addOlder(
  state: UserState,
  userId: string,
  kind: 'comments' | 'reviews',
  results: CommentOrReviewRow[],
): UserState {
  return changeEntry(state, 'socialInfoList', userId, old => {
    const known = old?.[kind] ?? [];
    const oldest = known.length ? timeOf(known.at(-1)?.createdAt) : Number.POSITIVE_INFINITY;
    const older = (objectsOf(results) ?? []).filter(({createdAt}) => timeOf(createdAt) < oldest);
    return {...old, [kind]: [...known, ...older]};
  });
}

/**
 * Stores the newest entries, followed by the older ones that were stored before. The older ones are dropped if entries
 * in between may be missing.
 */
function addNewest(
  state: UserState,
  userId: string,
  kind: 'comments' | 'reviews',
  results: CommentOrReviewRow[],
): UserState {
  const newest = objectsOf(results);
  if (!newest) return state;
  return changeEntry(state, 'socialInfoList', userId, old => {
    const end = timeOf(newest.at(-1)?.createdAt);
    const stored = old?.[kind] ?? [];
    const isJoined = stored.some(({createdAt}) => timeOf(createdAt) >= end);
    return {...old, [kind]: [...newest, ...(isJoined ? stored.filter(({createdAt}) => timeOf(createdAt) < end) : [])]};
  });
}

/** The owner of the message board to which a comment or a reply belongs. */
function boardOwner(parent: ParentInfo | undefined): string | undefined {
  const top = parent?.type === 'comment' ? parent.parentInfo : parent;
  return top?.type === 'user' ? top.id : undefined;
}

function changeCommentCount(state: UserState, parent: ParentInfo, difference: number): UserState {
  const userId = boardOwner(parent);
  if (!userId) return state;
  const count = numberOr(state.profiles.get(userId)?.userDetail.totalCommentCount, 0)!;
  return mergeDetailFields(state, userId, {totalCommentCount: Math.max(0, count + difference)});
}

/** The id of a row's user or group: a ranking lists either users or groups. */
const rankedId = ({userId, groupId}: {userId?: string; groupId?: string}) => userId || groupId;

const ownHandlers: Handlers<UserState> = {
  ADD_USER_INTEGRAL_DETAILS: (state, payload) => {
    const {userId, actionType, pagingMode, integralDetails, cumulativePoint, availablePoint} = payload;
    if (!userId) return state;
    const entries = arrayOrEmpty(integralDetails).filter(entry => entry?.id);
    const stored = entries.reduce(
      (result, entry) => changeEntry(result, 'integralDetailById', entry.id, () => new IntegralDetail(entry)),
      state,
    );
    const listed = changeEntry(stored, 'integralDetails', `${userId}_${actionType || 'all'}`, old =>
      withIds(pagingMode === 'pageLoad' ? [] : old, idsOf(entries.map(entry => entry.id!))),
    );
    const detail = listed.profiles.get(userId)?.userDetail;
    return mergeDetailFields(listed, userId, {
      cumulativePoint: numberOr(cumulativePoint, detail?.cumulativePoint),
      availablePoint: numberOr(availablePoint, detail?.availablePoint),
    });
  },

  ADD_USER_ACHV_DATAS: (state, {userId, achvDatas}) =>
    changeEntry(state, 'achvDatas', userId, old => (isPlainObject(achvDatas) ? achvDatas : old)),
  ADD_USER_MEDAL: (state, {userId, data}) => changeEntry(state, 'medalInfo', userId, old => objectsOf(data) ?? old),

  // ignore a response that arrives after another user has signed in
  UPDATE_USER_WALLET: (state, {userId, wallet}) =>
    userId === state.activeUser && isPlainObject(wallet)
      ? state.set('activeUserWallet', reuseEqual(state.activeUserWallet, wallet))
      : state,

  ADD_USER_COMMENT: (state, {userId, results, isNewest}) =>
    (isNewest ? addNewest : addOlder)(state, userId, 'comments', results),
  ADD_USER_REVIEW: (state, {userId, results, isNewest}) =>
    (isNewest ? addNewest : addOlder)(state, userId, 'reviews', results),

  ADD_STAT_DATA_RANK_LIST: (state, {path, totalCnt, rankList, pagingMode = 'pullLoad'}) =>
    changeEntry(state, 'statDataRank', path, old => {
      const known = old?.datas ?? [];
      const rows = objectsOf(rankList);
      return {
        totalCnt: numberOr(totalCnt, old?.totalCnt),
        datas: rows && pagingMode !== 'pullLoad' ? rows : addPage(known, rows ?? [], rankedId),
      };
    }),

  POST_COMMENT_SUCCESS: (state, {parentInfo}) => changeCommentCount(state, parentInfo, 1),
  DELETE_COMMENT_SUCCESS: (state, {parentInfo, subCommentCount}) =>
    changeCommentCount(state, parentInfo, -1 - numberOr(subCommentCount, 0)!),
};

export const socialReducer = createReducer<UserState>(() => new UserState(), {
  ...ownHandlers,
  ...starHandlers,
  ...followHandlers,
  ...educationHandlers,
});
