import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import {memoized} from '@/packages/common/memoized';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {feedDisplayInfoById, userInfoOf} from '../model/feed/views';
import {getUserGroupHomeworkFeeds} from '../model/group/selectors/corpora';
import {getRankDatas} from '../model/lists/contentList/selectors';
import * as lists from '../model/lists/feedList/selectors';
import {getRankParams} from '../model/lists/keys/rankKeys';
import {getPassPropValue} from '../model/utils/contentUtils';

type DataType =
  'userFeed' | 'favFeed' | 'privacyFeed' | 'feedDraft' | 'homeworkFeed' | 'groupHomeworkFeed' | 'tagFeed' | 'rankFeed';

export interface FeedListProps {
  dataType: DataType;
  userId?: string;
  tagName?: string;
  feedType?: string;
  /** The id of a class. */
  groupId?: string;
  /** The ranking rule, for instance "rankByReadCount". */
  rule?: string;
}

interface ListKind {
  datas: (state: RootState, own: FeedListProps) => readonly unknown[];
  fetch: (params: any) => any;
  /** The request parameters that identify the list. */
  requestParams: (own: FeedListProps) => object;
}

const ofUser = ({userId}: FeedListProps) => ({userId});

const rankingBy = (rule?: string) => getRankParams({type: 'RANK_ARTICLE', rule, period: 'All'});

const rankedFeeds = memoized((state, rule?: string) =>
  [...getRankDatas(state, rankingBy(rule))].map(({feedId}) => feedDisplayInfoById(state, feedId)),
);

const kinds: Record<DataType, ListKind> = {
  tagFeed: {
    datas: (state, {tagName = ''}) => lists.getTagFeeds(state, tagName),
    fetch: ContentActions.fetchTagFeeds,
    requestParams: ({tagName}) => ({tagName}),
  },
  userFeed: {
    datas: (state, {userId = '', feedType = 'article'}) => lists.getUserFeeds(state, userId, feedType),
    fetch: ContentActions.fetchUserFeeds,
    requestParams: ({userId, feedType = 'article'}) => ({userId, feedType}),
  },
  favFeed: {
    datas: (state, {userId = ''}) => lists.getUserFavFeeds(state, userId),
    fetch: ContentActions.fetchUserFavFeeds,
    requestParams: ofUser,
  },
  privacyFeed: {
    datas: (state, {userId = ''}) => lists.getPrivacyFeeds(state, userId),
    fetch: ContentActions.fetchPrivacyFeeds,
    requestParams: ofUser,
  },
  feedDraft: {
    datas: (state, {userId = ''}) => lists.getUserFeedDrafts(state, userId),
    fetch: ContentActions.fetchUserDrafts,
    requestParams: ofUser,
  },
  homeworkFeed: {
    datas: (state, {userId = ''}) => lists.getUserHomeworkFeeds(state, userId),
    fetch: ContentActions.fetchUserHomeworkFeeds,
    requestParams: ofUser,
  },
  groupHomeworkFeed: {
    datas: (state, {groupId = '', userId = ''}) => getUserGroupHomeworkFeeds(state, groupId, userId),
    fetch: ContentActions.fetchUserGroupHomeworkFeeds,
    requestParams: ({userId, groupId}) => ({userId, groupId}),
  },
  rankFeed: {
    datas: (state, {rule}) => rankedFeeds(state, rule),
    fetch: ContentActions.fetchRankDatas,
    // a request without `page` loads the first page, which replaces the list
    requestParams: ({rule}) => ({...rankingBy(rule), pagingMode: 'pageLoad'}),
  },
};

const NOTHING = {length: 0, totalCnt: 0};

const feedList = {
  props: (state, own) => ({
    activeUserId: activeUserId(state),
    activeUserInfo: userInfoOf(state, activeUserId(state)),
    datas: kinds[own.dataType]?.datas(state, own),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: CommonParams) => {
      const kind = kinds[getPassPropValue(own(), 'dataType') as DataType];
      return kind ? dispatch(kind.fetch({...kind.requestParams(own()), ...params})) : Promise.resolve(NOTHING);
    },
  }),
} satisfies ContainerSpec<FeedListProps>;

export const FeedListContainer = <View,>(own: FeedListProps & ContainerProps<View, typeof feedList>) => (
  <Container spec={feedList} {...own} />
);
