import {type Ref, useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageConfig, PageContentHandle} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {useHandle} from '@/app/components/useHandle';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultCommentFeedDetail} from '@/app/img';
import {FeedRepostContainer} from '@/packages/content/containers/FeedRepostContainer';
import {FORWARD_ATTRIBUTION} from './attribution';

export interface RepostRecordListHandle {
  refresh(): Promise<void> | undefined;
  loadMore(): void;
}

interface RepostRecordListProps {
  feedId: string;
  repostCount?: number;
  ref?: Ref<RepostRecordListHandle>;
}

type Reposts = ListPropsOf<typeof FeedRepostContainer, 'from'>;

/** Earlier forwards of the article. The page around the list scrolls and loads more. */
export function RepostRecordList({feedId, repostCount = 0, ref}: RepostRecordListProps) {
  const page = useRef<PageContentHandle>(null);
  const list = useRef<RefreshListViewHandle>(null);
  useHandle(ref, {
    refresh: () => page.current?.refreshDatas(),
    loadMore: () => list.current?.onLoadMoreDatas(),
  });
  const pageConfig: PageConfig<Reposts> = {
    listPropName: 'datas',
    location: ListViewLocations.FORWARD_RECORD_LIST,
    hideSeperator: true,
    hideFooterNoMore: true,
    disableRefreshControl: true,
    fetchDataParams: {feedId},
    listCellProps: {from: 'from'},
    loadingStyle: styles.loading,
    emptyView: () => <Nobody />,
  };
  return (
    <View style={styles.block}>
      <Text style={styles.title}>{`${repostCount}条转发记录`}</Text>
      <Divider style={styles.divider} />
      <FeedRepostContainer
        component={PageContent<Reposts>}
        feedId={feedId}
        pageConfig={pageConfig}
        from={FORWARD_ATTRIBUTION}
        scrollEnabled={false}
        getRef={(handle: PageContentHandle) => {
          page.current = handle;
        }}
        getListRef={(handle: RefreshListViewHandle | null) => {
          list.current = handle;
        }}
      />
    </View>
  );
}

const Nobody = () => (
  <View style={styles.empty}>
    <Image source={DefaultCommentFeedDetail} />
    <Text style={styles.emptyText}>暂时还没有转发记录</Text>
  </View>
);

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  title: {paddingVertical: 13, paddingHorizontal: 15, fontSize: Sizes.font14, color: Colors.mainTextColor},
  divider: {marginLeft: 15},
  loading: {height: 160},
  empty: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12, paddingVertical: 40},
  emptyText: {fontSize: Sizes.font14, color: Colors.text96},
});
