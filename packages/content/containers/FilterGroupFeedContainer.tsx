import {Container, type ContainerProps, type ContainerSpec, type InjectionProps} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {FeedType} from '@/packages/common/contract/feedShapes';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isUserLogined} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {getFilterGroupStatusSortByFeed, getSocialStatusIds, getStatusCreatedAt} from '../model/group/selectors';
import type {FeedFilter} from '../model/group/selectors/inboxes';
import {getFeedMarkups} from '../model/utils/configSelectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {createLoadMoreDatas, type LoadedCountProps, useLoadedCount} from './useLoadedCount';

export interface FilterGroupFeedProps {
  /** The user id of the group's own account. */
  userId?: string;
  groupId?: string;
  searchKey?: string;
  searchPayload?: FeedFilter;
  feedType?: FeedType;
  /** Loads the articles that the account has received, instead of those that it has contributed. */
  isReceiver?: boolean;
}

type Inbox = ActionParams<Partial<ParamsOf<'wexaGetUserSocialStatus'>> & {isReceiver?: boolean}>;

const filterGroupFeed = {
  props: (state, own) => ({
    datas: getFilterGroupStatusSortByFeed(
      state,
      'article',
      getPassPropValue(own, 'userId'),
      'default',
      getPassPropValue(own, 'searchKey'),
      getPassPropValue(own, 'groupId'),
      getPassPropValue(own, 'searchPayload'),
    ),
    activeUserId: activeUserId(state),
    isUserLogined: isUserLogined(state),
    feedMarkups: getFeedMarkups(state),
  }),
  injectedProps: 'none',
  actions: ContentActions,
  methods(dispatch, own, getState) {
    /**
     * Loads older entries. The last loaded one may be filtered out of `datas`, so its time comes from the unfiltered
     * inbox.
     */
    const loadMoreDatasInternal = ({loadedCount, ...params}: Inbox & {loadedCount: number}) => {
      const state = getState();
      const userId: string = getPassPropValue(own(), 'userId') || activeUserId(state);
      const isReceiver = Boolean(getPassPropValue(own(), 'isReceiver'));
      const feedType = getPassPropValue(own(), 'feedType');
      const ids = getSocialStatusIds(state, feedType, userId, isReceiver ? 'default' : 'contributeFeed').toArray();
      const minTime = getStatusCreatedAt(state, ids[Math.min(ids.length, loadedCount) - 1]);
      return dispatch(ContentActions.fetchUserSocialStatuses({userId, isReceiver, feedType, ...params, minTime}));
    };
    return {
      async searchFeedFilterGroup(params: ActionParams<ParamsOf<'wexaSearchFeedsWithinGroup'>>): Promise<void> {
        await dispatch(ContentActions.searchFeedsWithinGroup(params));
      },
      loadMoreDatasInternal,
      loadMoreDatas: createLoadMoreDatas(own, loadMoreDatasInternal),
    };
  },
} satisfies ContainerSpec<FilterGroupFeedProps & LoadedCountProps & InjectionProps>;

export const FilterGroupFeedContainer = <View,>(
  own: FilterGroupFeedProps & ContainerProps<View, typeof filterGroupFeed>,
) => <Container spec={filterGroupFeed} {...own} {...useLoadedCount()} />;
