import {useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import PublicArticleCell from '@/app/cells/article/PublicArticleCell';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {usePages} from '@/app/components/lists/usePages';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {useReturn} from '@/app/components/useReturn';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {GroupContainer, type GroupGiven} from '@/packages/content/containers/GroupContainer';
import {writeNotice} from './writeNotice';

const ClassNoticeScene = ({groupId}: SceneProps['CLASS_NOTICE']) => (
  <GroupContainer component={ClassNoticeView} groupId={groupId} />
);
export default ClassNoticeScene;

type NoticeProps = GroupGiven & {groupId: string};

/** A notice as the store gives it. */
type Notice = Pick<React.ComponentProps<typeof PublicArticleCell>, 'feed' | 'creator'>;

const LIMIT = 10;

/** The notices of a class; those who run it can write another one. */
function ClassNoticeView({groupId, site, isGroupAdmin, activeUserId, fetchGroupNoticeFeeds}: NoticeProps) {
  const totalCnt = useRef<number>(undefined);
  // the store keeps them, also those of the last visit
  const rows = [...(site.groupNoticeFeeds ?? [])] as unknown as Notice[];
  const pages = usePages<string>({
    stored: rows.length,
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
  // whoever comes back from writing one finds it here
  useReturn(() => {
    if (isWriting.current) pages.refresh();
    isWriting.current = false;
  });
  const from = {source: 'classSiteDetail', subSource: 'noticeManage', objectId: activeUserId};
  const publish = () => {
    isWriting.current = true;
    writeNotice(groupId, site.name);
  };
  return (
    <View style={styles.page}>
      <PagedList
        pages={{
          ...pages,
          rows,
          // the foot of those held from before offers what didn't come
          hasMore: pages.hasMore || pages.hasFailed,
          hasMoreFailed: pages.hasMoreFailed || pages.hasFailed,
        }}
        // whether there are more isn't known yet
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
