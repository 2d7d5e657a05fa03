import {useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {HorizontalListCell} from '@/app/cells/strips/HorizontalListCell';
import type {StripHandle} from '@/app/components/lists/cell';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {PAGE_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnComment, DefaultOlderEmpty, MyClass} from '@/app/img';
import {ContentFlowContainer} from '@/packages/content/containers/ContentFlowContainer';
import {GroupHeaderView} from '../../Group/blocks/GroupHeaderView';
import {GroupMemberCell} from '../../Group/blocks/GroupMemberCell';
import {MessageBoardEntry} from '../../Group/blocks/MessageBoardEntry';
import type {GroupPageProps} from '../../Group/groupPage';

const config = {basicInfo: {artCountDes: '篇作品', memberCountDes: '位校友'}};
const board = {enterComment: {code: 40106, event: '校园主页-进入讨论区'}};

const NoArticles = () => (
  <View style={styles.empty}>
    <Image source={DefaultOlderEmpty} />
    <Text style={styles.emptyText}>这个学校居然还没有人发文章</Text>
  </View>
);

const articles = {
  analPayload: {code: 40104, event: '校园主页-浏览文章'},
  emptyView: NoArticles,
  listPropName: 'datas',
  disableRefreshControl: true,
  hideSeperator: false,
  loadingStyle: {height: 200},
  location: ListViewLocations.TIMELINE_INDEX,
  listCellProps: passThrough('group'),
} as const;

/** The user's own classes, and below them the newest articles of a school. */
export function CampusHomeBody(props: GroupPageProps) {
  const {site, groupId, activeUserId, activeUserDetail, isGroupAdmin, fetchGroupDetail} = props;
  const {state, reload} = useFirstLoad(fetchGroupDetail, {groupId, currentUser: activeUserId});
  const content = useRef<PageContentHandle>(null);
  const list = useRef<RefreshListViewHandle>(null);

  if (!site.abstUser)
    return state === 'failed' ? <LoadFailedView reload={reload} containerStyle={styles.rest} /> : <LoadingView />;
  const {id = groupId, subType = '', name = '', totalCommentCount} = site;
  return (
    <View style={styles.page}>
      <RefreshScrollView
        refreshDatas={() => content.current?.refreshDatas()}
        onEndReached={() => list.current?.onLoadMoreDatas()}
        onEndReachedThreshold={PAGE_HEIGHT / 2}
        style={styles.scroll}
      >
        <GroupHeaderView {...props} group={site} groupConfig={config} />
        <GroupMemberCell {...props} />
        <View style={styles.gap} />
        <HorizontalListCell
          type="CAMPUS_CLASS_SITE_LIST"
          itemCnt={3}
          moreText="更多"
          titleIcon={MyClass}
          isGroupMember={Boolean(activeUserId) && activeUserDetail?.campus === groupId}
          activeUserDetail={activeUserDetail}
          getListRef={(strip: StripHandle | null) => void strip?.fetchDatas()}
        />
        <View style={styles.gap} />
        <View style={styles.articles}>
          <ContentFlowContainer
            groupId={id}
            group={site}
            isGroupAdmin={isGroupAdmin}
            pageConfig={articles}
            ref={content}
            type="GROUP_ORIGINAL"
            scrollEnabled={false}
            manuallyLoadMore
            getListRef={(handle: RefreshListViewHandle | null) => {
              list.current = handle;
            }}
            component={PageContent<ListPropsOf<typeof ContentFlowContainer, 'group'>>}
          />
        </View>
      </RefreshScrollView>
      <MessageBoardEntry
        msgNum={totalCommentCount}
        parentInfo={{type: 'group', id: groupId, subType, name}}
        analPayload={board}
        backgroundColor="#ddeed5"
        icon={ColumnComment}
        textStyle={styles.board}
        discussionStyle={styles.foot}
        isGroupAdmin={isGroupAdmin}
        activeUserId={activeUserId}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1},
  rest: {flexGrow: 1},
  scroll: {flex: 1, backgroundColor: '#f5f5f5'},
  gap: {height: 8, backgroundColor: Colors.bgColor},
  articles: {paddingBottom: 50},
  empty: {
    width: PAGE_WIDTH,
    minHeight: PAGE_HEIGHT - 258,
    alignItems: 'center',
    paddingTop: 40,
    backgroundColor: Colors.white,
  },
  emptyText: {marginTop: 10, fontSize: Sizes.font15, color: Colors.text96},
  board: {color: Colors.mainTextColor},
  foot: {paddingBottom: PAGE_PADDING_BOTTOM},
});
