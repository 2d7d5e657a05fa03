import type {Thunk} from '@/packages/common/actions';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isSuperAdmin} from '@/packages/user/selectors/session';
import {submitApply} from '../actions/applies';
import {contributeArticleIntoGroups} from '../actions/contributions';
import {feedById} from '../model/feed/selectors';
import {getGroupById, isGroupAdmin, isGroupMember} from '../model/group/selectors';

export type Contributed = ActionParams<{
  feedId: string;
  currentUserId?: string;
  groupId?: string;
  groupType?: GroupSubType;
  statusId?: string;
  /** The group takes articles unreviewed. */
  isAutoContribute?: boolean;
}>;

interface Place {
  groupId: string;
  groupType?: string;
  /** The group's account. */
  abstUser?: string;
  /** Whoever is in a class brings his articles there himself. */
  isOpenToClass?: boolean;
}

/** Contributes at once where nobody's consent is needed, else applies for it. */
export const contribute =
  (
    {groupId, isOpenToClass, ...place}: Place,
    {isAutoContribute, ...params}: Contributed,
  ): Thunk<Promise<{code: number; msg: string} | undefined>> =>
  (dispatch, getState) => {
    const state = getState();
    const userId = activeUserId(state);
    const {subType, abstUser} = getGroupById(state, groupId);
    const groupType = place.groupType || subType;
    const isOpen =
      isAutoContribute || (isOpenToClass && groupType === 'classSite' && isGroupMember(state, groupId, userId));
    const isFree =
      isSuperAdmin(state, userId) ||
      isGroupAdmin(state, groupId, userId) ||
      groupType === 'activity' ||
      // whose notices stand there, those who run the group decide
      (isOpen && feedById(state, params.feedId).category !== 'noticeFeed');
    if (!isFree) return dispatch(submitApply({...params, applyType: 'contribute', groupId}));
    const groups = [{groupId, groupUserId: place.abstUser || abstUser}];
    return dispatch(contributeArticleIntoGroups({...params, feedType: 'article', groups}));
  };
