import {memo} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {openList} from '@/app/components/lists/generalList';
import type {PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {SeeAllSectionHeader} from '@/app/components/SeeAllSectionHeader';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {GroupListContainer, type GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {FailedStrip} from './EmptyStripCard';
import {RecommendLaterColumn} from './HorizontalItems';
import {columnListConfig, type FollowStatusActions} from './stripLists';

interface SectionProps {
  itemCnt?: number;
}

const find = (subSource: string) => ({source: 'find', subSource, objectId: ''});
const latest = {dataType: 'latestGroups', groupType: SPECIAL_COLUMN, from: find('lastestColumn')} as const;
const recommended = {dataType: 'recommendGroups', groupType: SPECIAL_COLUMN} as const;

/** Only the title: the hot columns are the next rows of the list. */
export const HotColumnSection = memo(() => <SeeAllSectionHeader title="热门专栏" divider />);

export const LatestColumnSection = memo(({itemCnt = 5}: SectionProps) => (
  <GroupListContainer {...latest} itemCnt={itemCnt} component={LatestColumns} />
));

export const RecommendColumnSection = memo(({itemCnt = 2}: SectionProps) => (
  <GroupListContainer {...recommended} itemCnt={itemCnt} component={RecommendedColumns} />
));

interface ColumnsProps extends GroupListProvidedProps, SectionProps {}

function LatestColumns({groups, fetchDatas, itemCnt, activeUserId}: ColumnsProps) {
  const columns = groups ?? [];
  const {state, reload} = useFirstLoad(fetchDatas, {limit: itemCnt, page: 0});
  if (!columns.length)
    return state === 'failed' ? <FailedStrip title="最新专栏" reload={reload} /> : <LatestSkeleton />;
  return (
    <View style={styles.section}>
      <SeeAllSectionHeader
        title="最新专栏"
        divider
        showRight
        analPayload={{code: 30205, event: '专栏主页-查看更多最新专栏'}}
        onMoreArrowClicked={() => openLatest(activeUserId)}
      />
      <ScrollView
        horizontal
        bounces={false}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.cards}
      >
        {columns.map((column, index) => (
          <RecommendLaterColumn
            key={column.id}
            {...column}
            index={index}
            isLast={index === columns.length - 1}
            from={latest.from}
            analPayload={{code: 30204, event: '专栏主页-浏览最新专栏'}}
          />
        ))}
      </ScrollView>
    </View>
  );
}

const openLatest = (activeUserId?: string) =>
  openList<typeof GroupListContainer, PassedFromOpener<'from'> & FollowStatusActions>({
    title: '最新专栏',
    Container: GroupListContainer,
    listConfig: {
      ...latest,
      injectedActions: {fetchUserFollowStatus},
      pageConfig: {
        ...columnListConfig,
        disableRefreshControl: false,
        activeUserId,
        empty: {emptyType: 'EMPTY_LIST', desc: '还未发布任何作品'},
        listCellProps: passThrough('from', 'userGroupIds'),
      },
    },
  });

function RecommendedColumns({groups, fetchDatas, itemCnt}: ColumnsProps) {
  const columns = groups ?? [];
  const {state, reload} = useFirstLoad(fetchDatas, {limit: itemCnt});
  if (!columns.length) {
    return state === 'failed' ? <FailedStrip title="推荐专栏" reload={reload} /> : <RecommendedSkeleton />;
  }
  const from = calcuStatFromParam('column', find('recommendColumn'));
  return (
    <View style={styles.section}>
      <SeeAllSectionHeader
        title="推荐专栏"
        showRight
        analPayload={{code: 30203, event: '专栏主页-查看更多推荐专栏'}}
        onMoreArrowClicked={() => open('RECOMMEND_SPECIAL_COLUMN', {...recommended, title: '推荐专栏'})}
      />
      {columns.map(({id: groupId, name, bannerImg}) => (
        <TouchButton
          key={groupId}
          changeOpacity
          accessibilityLabel={name}
          analPayload={{code: 30202, event: '专栏主页-浏览推荐专栏'}}
          onPress={() => open('GROUP_DETAIL_VIEW', {groupId, groupType: SPECIAL_COLUMN, from})}
          buttonStyle={styles.bannerRow}
        >
          <CacheImage uri={bannerImg && smallImage(bannerImg, WIDTH, HEIGHT)} style={styles.banner} />
        </TouchButton>
      ))}
    </View>
  );
}

const Bar = ({width, height}: {width: number; height: number}) => <View style={[styles.grey, {width, height}]} />;

const LatestSkeleton = () => (
  <View style={styles.section}>
    <View style={[styles.titleBar, styles.latestBar]}>
      <Bar width={55} height={14} />
      <Bar width={36} height={13} />
    </View>
    <View style={styles.skeletonCards}>
      {[1, 2, 3].map(card => (
        <View key={card} style={styles.skeletonCard}>
          <Bar width={120} height={120} />
          <Bar width={60} height={15} />
          <Bar width={33} height={8} />
        </View>
      ))}
    </View>
  </View>
);

const RecommendedSkeleton = () => (
  <View style={styles.section}>
    <View style={styles.titleBar}>
      <Bar width={55} height={14} />
      <Bar width={62} height={13} />
    </View>
    <View style={styles.skeletonBanners}>
      <View style={styles.skeletonBanner} />
      <View style={styles.skeletonBanner} />
    </View>
  </View>
);

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH * 26) / 69;

const styles = StyleSheet.create({
  section: {backgroundColor: Colors.white, borderBottomWidth: 8.5, borderColor: '#f5f5f5', overflow: 'hidden'},
  cards: {paddingVertical: 12},
  bannerRow: {marginHorizontal: 15, marginBottom: 8},
  banner: {width: WIDTH, height: HEIGHT, borderRadius: 4, backgroundColor: Colors.bgF2},
  grey: {backgroundColor: Colors.bgF2},
  titleBar: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
  },
  latestBar: {height: 46, borderBottomWidth: StyleSheet.hairlineWidth, borderColor: Colors.BrColor},
  skeletonCards: {flexDirection: 'row', gap: 12, padding: 15, paddingTop: 12},
  skeletonCard: {gap: 6},
  skeletonBanners: {gap: 8, paddingHorizontal: 15, paddingBottom: 8},
  skeletonBanner: {width: WIDTH, height: 130, borderRadius: 4, backgroundColor: Colors.bgF2},
});
