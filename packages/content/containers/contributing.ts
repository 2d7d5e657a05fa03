import type {Thunk} from '@/packages/common/actions';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isSuperAdmin} from '@/packages/user/selectors/session';
import {submitApply} from '../actions/applies';
import {contributeArticleIntoGroups} from '../actions/contributions';
import {feedById} from '../model/feed/selectors';
import {getGroupById, isGroupAdmin, isGroupMember} from '../model/group/selectors';

export type ContributionParams = ActionParams<{
  feedId: string;
  currentUserId?: string;
  groupId?: string;
  groupType?: GroupSubType;
  statusId?: string;
  /** True if the group accepts articles without approval. */
  isAutoContribute?: boolean;
}>;

interface TargetGroup {
  groupId: string;
  groupType?: string;
  /** The user id of the group's own account. */
  abstUser?: string;
  /** Lets the members of a class contribute without approval. */
  isOpenToClass?: boolean;
}

/** Contributes an article at once if no approval is needed; otherwise sends a request. */
export const contributeOrApply =
  (
    {groupId, isOpenToClass, ...target}: TargetGroup,
    {isAutoContribute, ...params}: ContributionParams,
  ): Thunk<Promise<{code: number; msg: string} | undefined>> =>
  (dispatch, getState) => {
    const state = getState();
    const userId = activeUserId(state);
    const {subType, abstUser} = getGroupById(state, groupId);
    const groupType = target.groupType || subType;
    const isOpen =
      isAutoContribute || (isOpenToClass && groupType === 'classSite' && isGroupMember(state, groupId, userId));
    const mayContributeDirectly =
      isSuperAdmin(state, userId) ||
      isGroupAdmin(state, groupId, userId) ||
      groupType === 'activity' ||
      // a notice needs approval even in a group where other articles don't
      (isOpen && feedById(state, params.feedId).category !== 'noticeFeed');
    if (!mayContributeDirectly) return dispatch(submitApply({...params, applyType: 'contribute', groupId}));
    const groups = [{groupId, groupUserId: target.abstUser || abstUser}];
    return dispatch(contributeArticleIntoGroups({...params, feedType: 'article', groups}));
  };
