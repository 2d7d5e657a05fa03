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
  /** The group accepts articles without approval. */
  isAutoContribute?: boolean;
}>;

interface Place {
  groupId: string;
  groupType?: string;
  /** The user id of the group's own account. */
  abstUser?: string;
  /** If set, members of a class may contribute to it without approval. */
  isOpenToClass?: boolean;
}

/** Contributes an article at once if no approval is needed; otherwise sends a request. */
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
      // notices need the approval of an admin, even where other articles don't
      (isOpen && feedById(state, params.feedId).category !== 'noticeFeed');
    if (!isFree) return dispatch(submitApply({...params, applyType: 'contribute', groupId}));
    const groups = [{groupId, groupUserId: place.abstUser || abstUser}];
    return dispatch(contributeArticleIntoGroups({...params, feedType: 'article', groups}));
  };
