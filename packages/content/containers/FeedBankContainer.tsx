import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {CommonParams, ParamsOf} from '@/packages/common/contract';
import {plain} from '@/packages/common/plain';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, activeUserInfo} from '@/packages/user/selectors/session';
import {fetchBankCategoryFeeds, fetchFeedBankCategories, fetchFeedBankCategoryTags} from '../actions/feedSearches';
import {getFeedBankSearchDatas} from '../model/lists/feedList/selectors';

export type FeedBankProps = Pick<
  ParamsOf<'wexaFetchBankCategoryFeeds'>,
  'category' | 'sortBy' | 'sortOrder' | 'searchKey' | 'searchType' | 'tagObject'
>;

const searchOf = ({category, sortBy, sortOrder, searchKey, searchType, tagObject}: FeedBankProps) => {
  return {category, sortBy, sortOrder, searchKey, searchType, tagObject};
};

const feedBank = {
  props: (state, own) => ({
    activeUserId: activeUserId(state),
    activeUserInfo: plain<UserInfoFields>(activeUserInfo(state)),
    datas: getFeedBankSearchDatas(state, searchOf(own)),
  }),
  injectedProps: 'none',
  actions: {fetchFeedBankCategories, fetchFeedBankCategoryTags},
  methods: (dispatch, own) => ({
    fetchDatas: (params: Partial<FeedBankProps> & CommonParams = {}) =>
      dispatch(fetchBankCategoryFeeds({...searchOf(own()), ...params})),
  }),
} satisfies ContainerSpec<FeedBankProps>;

/** Provides search results from the article library. */
export const FeedBankContainer = <View,>(own: FeedBankProps & ContainerProps<View, typeof feedBank>) => (
  <Container spec={feedBank} {...own} />
);
