import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {infoOf} from '../model/feed/views';
import * as lists from '../model/lists/feedList/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';

type DataType = 'userFeed' | 'favFeed' | 'privacyFeed' | 'feedDraft' | 'homeworkFeed' | 'tagFeed';

export interface FeedListProps {
  dataType: DataType;
  userId?: string;
  tagName?: string;
  feedType?: string;
}

interface ListKind {
  datas: (state: RootState, own: FeedListProps) => readonly unknown[];
  fetch: (params: any) => any;
  /** What names the list, handed to the backend. */
  given: (own: FeedListProps) => object;
}

const ofUser = ({userId}: FeedListProps) => ({userId});

const kinds: Record<DataType, ListKind> = {
  tagFeed: {
    datas: (state, {tagName = ''}) => lists.getTagFeeds(state, tagName),
    fetch: ContentActions.fetchTagFeeds,
    given: ({tagName}) => ({tagName}),
  },
  userFeed: {
    datas: (state, {userId = '', feedType = 'article'}) => lists.getUserFeeds(state, userId, feedType),
    fetch: ContentActions.fetchUserFeeds,
    given: ({userId, feedType = 'article'}) => ({userId, feedType}),
  },
  favFeed: {
    datas: (state, {userId = ''}) => lists.getUserFavFeeds(state, userId),
    fetch: ContentActions.fetchUserFavFeeds,
    given: ofUser,
  },
  privacyFeed: {
    datas: (state, {userId = ''}) => lists.getPrivacyFeeds(state, userId),
    fetch: ContentActions.fetchPrivacyFeeds,
    given: ofUser,
  },
  feedDraft: {
    datas: (state, {userId = ''}) => lists.getUserFeedDrafts(state, userId),
    fetch: ContentActions.fetchUserDrafts,
    given: ofUser,
  },
  homeworkFeed: {
    datas: (state, {userId = ''}) => lists.getUserHomeworkFeeds(state, userId),
    fetch: ContentActions.fetchUserHomeworkFeeds,
    given: ofUser,
  },
};

const feedList = {
  props: (state, own) => ({
    activeUserId: activeUserId(state),
    activeUserInfo: infoOf(state, activeUserId(state)),
    datas: kinds[own.dataType]?.datas(state, own),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: CommonParams) => {
      const kind = kinds[getPassPropValue(own(), 'dataType') as DataType];
      return kind ? dispatch(kind.fetch({...kind.given(own()), ...params})) : Promise.resolve();
    },
  }),
} satisfies ContainerSpec<FeedListProps>;
export type FeedListGiven = GivenBy<typeof feedList>;

/** The articles of a user, of a tag, his favourites, drafts and the like. */
export const FeedListContainer = <View,>(own: FeedListProps & Shows<View>) => <Container spec={feedList} {...own} />;
