import {
  Image,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {CAMPUS, CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowBlueRight} from '@/app/img';
import {open, refresh} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import type {GroupSummary} from '@/packages/common/contract/education';
import {getCommunityBgImage} from './TimeOfDayHelpers';

interface CommunityShortcutsProps {
  /** Undefined until the first response. Placeholders keep the height of the row. */
  groups?: GroupSummary[];
  onMore: () => void;
  /** Called when the user has scrolled the row. */
  onScrolled: () => void;
}

const MOST_GROUPS = 8;

/** Shortcuts to the user's communities: school, classes, columns and plates. */
export function CommunityShortcuts({groups, onMore, onScrolled}: CommunityShortcutsProps) {
  if (!groups) return <Outlines />;
  if (!groups.length) return <NoCommunities />;
  const onScroll = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    if (nativeEvent.contentOffset.x > 0) onScrolled();
  };
  return (
    <ScrollView
      horizontal
      bounces={false}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={100}
      onScroll={onScroll}
      style={styles.strip}
      contentContainerStyle={styles.tiles}
    >
      {groups.slice(0, MOST_GROUPS).map(group => (
        <Tile key={group.groupId} group={group} />
      ))}
      {groups.length > MOST_GROUPS && (
        <TouchButton
          changeOpacity
          customAnalPayload={{event: '动态-社区快捷入口-点击社区更多按钮'}}
          onPress={() => onMore()}
          style={styles.more}
        >
          <Image source={ArrowBlueRight} />
          <Text style={styles.moreText}>查看全部</Text>
        </TouchButton>
      )}
    </ScrollView>
  );
}

const payloads: Record<string, AnalyticsPayload> = {
  [CAMPUS]: {event: '动态-社区快捷入口-点击学校'},
  [SPECIAL_COLUMN]: {event: '动态-社区快捷入口-点击专栏'},
  [CLASS_SITE]: {event: '动态-社区快捷入口-点击班级'},
};

function openCommunity({groupId, groupName, subType: groupType}: GroupSummary) {
  if (groupType === PLATE) return open('PLATE_HOME_VIEW', {groupId, groupType, plateName: groupName});
  if (groupType === CAMPUS) return open('CAMPUS_DETAIL', {groupId, groupType});
  open('GROUP_DETAIL_VIEW', {groupId, groupType});
}

function Tile({group}: {group: GroupSummary}) {
  const {groupName, subType, coverImage, dailyArticCnt, articCnt} = group;
  return (
    <TouchButton
      changeOpacity
      activeOpacity={0.7}
      customAnalPayload={payloads[subType]}
      onPress={() => openCommunity(group)}
      style={styles.tile}
    >
      <CacheImage uri={smallImage(coverImage, TILE, TILE) || undefined} style={styles.cover} />
      <View style={styles.shade}>
        <Text numberOfLines={2} style={styles.name}>
          {groupName}
        </Text>
        {dailyArticCnt > 0 ? (
          <Text numberOfLines={1} style={styles.count}>
            今日更新<Text style={styles.today}>{` ${dailyArticCnt}`}</Text>
          </Text>
        ) : (
          <Text numberOfLines={1} style={styles.count}>{`${articCnt}篇`}</Text>
        )}
      </View>
    </TouchButton>
  );
}

const Outlines = () => (
  <View accessibilityLabel="加载中" style={[styles.strip, styles.tiles, styles.clipped]}>
    {[0, 1, 2, 3].map(index => (
      <View key={index} style={[styles.tile, styles.outline]} />
    ))}
  </View>
);

const NoCommunities = () => (
  <View style={styles.emptyCard}>
    <Image source={getCommunityBgImage()} resizeMode="cover" style={styles.emptyPicture} />
    <Text style={styles.emptyText}>还没有加入喜欢的社区哟~</Text>
    <TouchButton
      changeOpacity
      customAnalPayload={{event: '动态-社区快捷入口-点击空态按钮'}}
      onPress={() => refresh({refreshToFindHomeIndex: {type: 'recommend'}})}
      style={styles.look}
    >
      <Text style={styles.lookText}>去看看</Text>
    </TouchButton>
  </View>
);

const TILE = 90;
const WIDTH = PAGE_WIDTH - 30;
const RADIUS = 8;

const styles = StyleSheet.create({
  strip: {height: TILE, flexGrow: 0},
  tiles: {flexDirection: 'row', gap: 14, paddingHorizontal: 15},
  clipped: {overflow: 'hidden'},
  tile: {width: TILE, height: TILE, borderRadius: RADIUS, overflow: 'hidden', backgroundColor: Colors.blueCF},
  outline: {backgroundColor: Colors.greyE8, opacity: 0.6},
  cover: {position: 'absolute', width: TILE, height: TILE},
  shade: {flex: 1, justifyContent: 'space-between', padding: 8, backgroundColor: Colors.alphaBlack04},
  name: {fontSize: Sizes.font13, lineHeight: 18, fontWeight: 'bold', color: Colors.white},
  count: {fontSize: Sizes.font11, lineHeight: 15, color: Colors.white},
  today: {fontSize: Sizes.font13, fontWeight: 'bold'},
  more: {
    width: 64,
    height: TILE,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: RADIUS,
    backgroundColor: Colors.white,
    boxShadow: '0 1px 6px rgba(40, 90, 150, 0.16)',
  },
  moreText: {fontSize: Sizes.font11, color: Colors.mainColor},
  emptyCard: {
    width: WIDTH,
    height: WIDTH * 0.26,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 18,
    borderRadius: RADIUS,
    backgroundColor: Colors.blueCA,
    boxShadow: '0 2px 10px rgba(40, 90, 150, 0.18)',
  },
  emptyPicture: {position: 'absolute', top: 0, left: 0, width: WIDTH, height: WIDTH * 0.26, borderRadius: RADIUS},
  emptyText: {
    flexShrink: 1,
    fontSize: Sizes.font15,
    fontWeight: 'bold',
    color: Colors.white,
    textShadowColor: 'rgba(20, 40, 80, 0.35)',
    textShadowOffset: {width: 0, height: 1},
    textShadowRadius: 4,
  },
  look: {height: 30, justifyContent: 'center', paddingHorizontal: 16, borderRadius: 15, backgroundColor: Colors.white},
  lookText: {fontSize: Sizes.font13, fontWeight: 'bold', color: Colors.mainColor},
});
