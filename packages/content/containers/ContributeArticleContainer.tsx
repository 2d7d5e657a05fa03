import {Container, type ContainerProps, type ContainerSpec, type InjectionProps} from '@/packages/common/Container';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as ApplyActions from '../actions/applies';
import {contributeArticleIntoGroups, deleteContributionByFeedId} from '../actions/contributions';
import {fetchUserGroupsByType} from '../actions/groupLists';
import {getPostedGroupsByFeedId} from '../model/feed/selectors';
import {getGroupIdsByPath, getGroupsByIdList} from '../model/group/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {bindActions} from './injected';

export interface ContributeArticleProps {
  /** The current user by default. */
  userId?: string;
  feedId: string;
  groupType?: GroupSubType;
}

const groupsOf = (state: RootState, userId: string | undefined, groupType: string) =>
  getGroupsByIdList(state, getGroupIdsByPath(state, ['userGroupRelation', 'user', userId, groupType]));

const contributeArticle = {
  props(state, own) {
    const activeUser = activeUserId(state);
    const userId = own.userId ?? activeUser;
    return {
      isCurrentUser: userId === activeUser,
      userGroups: groupsOf(state, userId, getPassPropValue(own, 'groupType') || 'interest'),
      activeUser,
      postedGroups: getPostedGroupsByFeedId(state, own.feedId),
      userPlateGroups: groupsOf(state, userId, 'plate'),
    };
  },
  injectedProps: 'none',
  injectedActions: 'last',
  actions: {fetchUserGroupsByType},
  methods: dispatch =>
    bindActions({...ApplyActions, contributeArticleIntoGroups, deleteContributionByFeedId}, dispatch),
} satisfies ContainerSpec<ContributeArticleProps & InjectionProps>;

/** Provides the groups to which a feed can be contributed. */
export const ContributeArticleContainer = <View,>(
  own: ContributeArticleProps & ContainerProps<View, typeof contributeArticle>,
) => <Container spec={contributeArticle} {...own} />;
