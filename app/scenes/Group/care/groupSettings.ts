import type {SceneProps} from '@/app/router';
import {getCreateColumnTag} from '@/app/services/config';
import type {Injected} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';
import type {GroupGiven} from '@/packages/content/containers/GroupContainer';
import {getGroupUserPerm} from '@/packages/content/model/group/selectors/members';
import {activeUserId} from '@/packages/user/selectors/session';

export const injectedProps = {
  /** Offered as tags of a column. */
  tagList: getCreateColumnTag,
  /** A group that came in a list says nothing of what the viewer is there. */
  isPartKnown: (state: RootState, {groupId}: {groupId: string}) =>
    'isGroupAdmin' in getGroupUserPerm(state, groupId, activeUserId(state)),
};

/** What the settings of a group know and do. */
export type GroupSettingProps = GroupGiven & SceneProps['GROUP_SETTING_VIEW'] & Injected<typeof injectedProps>;
