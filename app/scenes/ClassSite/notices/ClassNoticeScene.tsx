import {useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import PublicArticleCell from '@/app/cells/article/PublicArticleCell';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {useOnReturn} from '@/app/components/useOnReturn';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {GroupContainer, type GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {openNoticeEditor} from './openNoticeEditor';

const ClassNoticeScene = ({groupId}: SceneProps['CLASS_NOTICE']) => (
  <GroupContainer component={ClassNoticeView} groupId={groupId} />
);
export default ClassNoticeScene;

type NoticeProps = GroupProvidedProps & {groupId: string};

type Notice = Pick<React.ComponentProps<typeof PublicArticleCell>, 'feed' | 'creator'>;

const LIMIT = 10;

function ClassNoticeView({groupId, site, isGroupAdmin, activeUserId, fetchGroupNoticeFeeds}: NoticeProps) {
  const totalCnt = useRef<number>(undefined);
  // the store holds the notices, including those of an earlier visit
  const rows = [...(site.groupNoticeFeeds ?? [])] as unknown as Notice[];
  const pages = useLocalPagination<string>({
    storedCount: rows.length,
    async fetchPage(page) {
      const pagingMode = page ? 'pullLoad' : 'pageLoad';
      const answer = await outcome(fetchGroupNoticeFeeds, {groupId, page, limit: LIMIT, pagingMode});
      if (!answer.ok || !answer.value) throw answer;
      totalCnt.current = answer.value.totalCnt;
      return answer.value.feedIds;
    },
    isLast: (page, held) => !page.length || (totalCnt.current !== undefined && totalCnt.current <= held),
    join: (held, page) => [...new Set([...held, ...page])],
  });
  const isWriting = useRef(false);
  // the user may have published a notice
  useOnReturn(() => {
    if (isWriting.current) pages.refresh();
    isWriting.current = false;
  });
  const from = {source: 'classSiteDetail', subSource: 'noticeManage', objectId: activeUserId};
  const publish = () => {
    isWriting.current = true;
    openNoticeEditor(groupId, site.name);
  };
  return (
    <View style={styles.page}>
      <PagedList
        pages={{
          ...pages,
          rows,
          // if the first page fails, the footer below the stored notices offers to reload it
          hasMore: pages.hasMore || pages.hasFailed,
          hasMoreFailed: pages.hasMoreFailed || pages.hasFailed,
        }}
        // while the first page loads, it isn't known whether there are more notices
        hideFooter={pages.isLoading}
        disableRefreshControl
        empty={<EmptyView emptyType="EMPTY_LAZY" desc="管理员有点懒，都不发公告" containerStyle={styles.rest} />}
        keyExtractor={({feed}, index) => feed?.id ?? String(index)}
        renderItem={({item: {feed, creator}, index}) => (
          <PublicArticleCell feed={feed} creator={creator} passedProps={{index, from, isLastRow: false}} />
        )}
      />
      <NavBar
        title="通知管理"
        showLeftImage
        {...(isGroupAdmin && {showRightText: true, rightText: '发布通知', clickWidth: 80, rightClickEvent: publish})}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  rest: {flexGrow: 1},
});
