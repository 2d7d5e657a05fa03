import {
  Container,
  type ContainerProps,
  type ContainerSpec,
  type InjectionProps,
  type ProvidedProps,
} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin, isUserLogined} from '@/packages/user/selectors/session';
import * as ApplyActions from '../actions/applies';
import {searchUserFeedsForContribution} from '../actions/feedSearches';
import * as GroupActions from '../actions/groupActions';
import {isGroupAdmin} from '../model/group/selectors';
import {getUserFeedsForContribution} from '../model/lists/feedList/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {type ContributionParams, contributeOrApply} from './contributing';

export interface ContributeSearchProps {
  /** The group to which the articles are contributed. */
  destination?: {groupId?: string};
  feedOwner?: {userId?: string};
  searchKey?: string;
  /** Also provides the search results. */
  getSearchFeeds?: boolean;
  groupId?: string;
  groupType?: GroupSubType;
  /** The user id of the group's own account. */
  abstUser?: string;
}

const groupOf = (own: ContributeSearchProps): string =>
  getPassPropValue(own, 'destination')?.groupId || own.groupId || '';
const ownerOf = (state: RootState, own: ContributeSearchProps): string =>
  getPassPropValue(own, 'feedOwner')?.userId || activeUserId(state) || '';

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

    contributeFeed(params: ContributionParams) {
      const {groupType, abstUser} = own();
      return dispatch(contributeOrApply({groupId: groupOf(own()), groupType, abstUser, isOpenToClass: true}, params));
    },
  }),
} satisfies ContainerSpec<ContributeSearchProps & InjectionProps>;
export type ContributeSearchProvidedProps = ProvidedProps<typeof contributeSearch>;

/** Provides a search for articles that can be contributed to a group, and `contributeFeed`. */
export const ContributeSearchContainer = <View,>(
  own: ContributeSearchProps & ContainerProps<View, typeof contributeSearch>,
) => <Container spec={contributeSearch} {...own} />;
