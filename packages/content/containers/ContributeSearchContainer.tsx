import {Container, type ContainerSpec, type GivenBy, type Injecting, type Shows} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin, isUserLogined} from '@/packages/user/selectors/session';
import * as ApplyActions from '../actions/applies';
import {searchUserFeedsForContribution} from '../actions/feedSearches';
import * as GroupActions from '../actions/groupActions';
import {getGroupById, isGroupAdmin, isGroupMember} from '../model/group/selectors';
import {getUserFeedsForContribution} from '../model/lists/feedList/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';

export interface ContributeSearchProps {
  /** Where the feeds go. */
  destination?: {groupId?: string};
  feedOwner?: {userId?: string};
  searchKey?: string;
  /** Also shows what was found. */
  getSearchFeeds?: boolean;
  groupId?: string;
  groupType?: GroupSubType;
  /** The group's account. */
  abstUser?: string;
}

const groupOf = (own: ContributeSearchProps): string =>
  getPassPropValue(own, 'destination')?.groupId || own.groupId || '';
const ownerOf = (state: RootState, own: ContributeSearchProps): string =>
  getPassPropValue(own, 'feedOwner')?.userId || activeUserId(state) || '';

type Contributed = ActionParams<{
  feedId: string;
  currentUserId?: string;
  groupType?: GroupSubType;
  statusId?: string;
  /** The group takes articles unreviewed. */
  isAutoContribute?: boolean;
}>;

/** Whether articles of the active user need nobody's consent there. */
function mayContribute(state: RootState, groupId: string, groupType?: string): boolean {
  const userId = activeUserId(state);
  return (
    isSuperAdmin(state, userId) ||
    isGroupAdmin(state, groupId, userId) ||
    groupType === 'activity' ||
    (groupType === 'classSite' && isGroupMember(state, groupId, userId))
  );
}

const contributeSearch = {
  props(state, own) {
    const userId = activeUserId(state);
    const groupId = groupOf(own);
    return {
      isUserLogined: isUserLogined(state),
      ...(userId && {
        activeUserId: userId,
        isGroupAdmin: isSuperAdmin(state, userId) || isGroupAdmin(state, groupId, userId),
      }),
      ...(userId &&
        getPassPropValue(own, 'getSearchFeeds') && {
          datas: getUserFeedsForContribution(
            state,
            ownerOf(state, own),
            groupId,
            'article',
            getPassPropValue(own, 'searchKey'),
          ),
        }),
    };
  },
  injectedProps: 'none',
  actions: {...GroupActions, ...ApplyActions},
  methods: (dispatch, own, getState) => ({
    searchFeeds: (params: ActionParams<Omit<ParamsOf<'wexaSearchUserFeedsForContribution'>, 'userId'>>) =>
      dispatch(searchUserFeedsForContribution({...params, userId: ownerOf(getState(), own())})),

    /** Contributes at once, or applies for it. */
    contributeFeed({isAutoContribute, ...params}: Contributed): Promise<{code: number; msg: string} | undefined> {
      const groupId = groupOf(own());
      const {subType, abstUser} = getGroupById(getState(), groupId);
      const groupUserId = own().abstUser || abstUser;
      return isAutoContribute || mayContribute(getState(), groupId, own().groupType || subType)
        ? dispatch(
            GroupActions.contributeArticleIntoGroups({
              ...params,
              feedType: 'article',
              groups: [{groupId, groupUserId}],
            }),
          )
        : dispatch(ApplyActions.submitApply({...params, applyType: 'contribute', groupId}));
    },
  }),
} satisfies ContainerSpec<ContributeSearchProps & Injecting>;
export type ContributeSearchGiven = GivenBy<typeof contributeSearch>;

/** The search among one's own articles for a group. */
export const ContributeSearchContainer = <View,>(own: ContributeSearchProps & Shows<View>) => (
  <Container spec={contributeSearch} {...own} />
);
