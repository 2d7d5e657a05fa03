import type {ReactElement} from 'react';
import {StyleSheet} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';
import {TimelineContainer} from '@/packages/content/containers/TimelineContainer';
import type {ProfileProps} from './profileProps';
import type {ContentTab} from './profileTabs';
import {UserCommentList, UserReviewList} from './WrittenLists';

/** The mounted lists by the type of their tab. The page asks the visible one to load more. */
export type ProfileLists = Map<string, RefreshListViewHandle>;

export const listRegistrar = (lists: ProfileLists, type: string) => (list: RefreshListViewHandle | null) =>
  void (list ? lists.set(type, list) : lists.delete(type));

/** Tells analytics from which list of a profile a reader opened an article. */
export const getFeedStatFrom = (subSource: string, userId = '') => ({
  source: 'userDetail',
  subSource,
  objectId: userId,
});

const embeddedProps = {
  manuallyLoadMore: true,
  scrollEnabled: false,
  footerStyle: {backgroundColor: Colors.white},
} as const;

/** Renders the list of a tab: the user's timeline, articles, reviews or comments. */
export function renderListView(
  props: ProfileProps,
  lists: ProfileLists,
  {type}: Pick<ContentTab, 'type'>,
): ReactElement {
  const {userId = ''} = props;
  const sharedProps = {
    ...embeddedProps,
    getListRef: listRegistrar(lists, type),
  };
  switch (type) {
    case 'dongtai':
      return (
        <TimelineContainer
          {...sharedProps}
          key={userId}
          component={PageContent<ListPropsOf<typeof TimelineContainer, 'parent' | 'hideTimelineGuide' | 'from'>>}
          fetchType="personal"
          userId={userId}
          hideTimelineGuide
          parent="personalProfile"
          from={getFeedStatFrom('status', userId)}
          pageConfig={{
            listPropName: 'datas',
            disableRefreshControl: true,
            location: ListViewLocations.DYNAMIC_LIST,
            analPayload: {code: 50101, event: '关注主页-浏览文章'},
            empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '暂时还没有内容', containerStyle: styles.timelineEmpty},
            loadingStyle: styles.loading,
            listCellOpers: passThrough('likeTimeline', 'unlikeTimeline', 'deleteTimeline'),
            listCellProps: passThrough('parent', 'userId', 'hideTimelineGuide', 'from'),
          }}
        />
      );
    case 'article':
      return (
        <FeedListContainer
          {...sharedProps}
          component={PageContent<ListPropsOf<typeof FeedListContainer, 'from'>>}
          dataType="userFeed"
          feedType="article"
          userId={userId}
          from={getFeedStatFrom('article', userId)}
          pageConfig={{
            listPropName: 'datas',
            disableRefreshControl: true,
            hideSeperator: true,
            location: ListViewLocations.MY_CENTER_ARTICLES,
            analPayload: {code: 70207, event: '用户详情-浏览文章'},
            empty: {emptyType: 'EMPTY_LIST', desc: '暂时还没有内容', containerStyle: styles.articlesEmpty},
            loadingStyle: styles.loading,
            listCellProps: passThrough('from'),
          }}
        />
      );
    case 'review':
      return <UserReviewList {...props} {...sharedProps} from={getFeedStatFrom('review', userId)} />;
    case 'comment':
      return <UserCommentList {...props} {...sharedProps} from={getFeedStatFrom('comment', userId)} />;
  }
}

const styles = StyleSheet.create({
  loading: {height: 200},
  timelineEmpty: {paddingTop: 65},
  articlesEmpty: {paddingTop: 45},
});
