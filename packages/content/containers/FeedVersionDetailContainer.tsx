import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchFeedContent} from '../actions/feedReading';
import {fetchFeedArticleById, fetchFeedHisArticles} from '../actions/feedRecords';
import {articleById, feedById} from '../model/feed/lookups';
import {userDetailOf, userInfoOf} from '../model/feed/views';
import type {ArticleFields} from '../model/records/feed/Article';
import {getPassPropValue} from '../model/utils/contentUtils';

export interface FeedVersionDetailProps {
  feedId?: string;
  articleId: string;
}

const version = {
  props: (state, own) => {
    const feedId = getPassPropValue(own, 'feedId');
    const article = articleById(state, getPassPropValue(own, 'articleId'));
    const feed = feedById(state, feedId ?? '');
    const creatorId = feedId ? feed.creatorId || article.creatorId : activeUserId(state);
    return {
      article: plain<ArticleFields>(article),
      anonymousFlag: feed.anonymousFlag,
      creator: userInfoOf(state, creatorId),
      creatorDetail: userDetailOf(state, creatorId),
    };
  },
  injectedProps: 'none',
  actions: {fetchFeedHisArticles, fetchFeedArticleById, fetchFeedContent},
} satisfies ContainerSpec<FeedVersionDetailProps>;
export type FeedVersionDetailProvidedProps = ProvidedProps<typeof version>;

export const FeedVersionDetailContainer = <View,>(
  own: FeedVersionDetailProps & ContainerProps<View, typeof version>,
) => <Container spec={version} {...own} />;
