import {memo} from 'react';
import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {ContributeRecord, type ContributeRecordData} from '@/app/cells/records/ContributeRecord';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {TopArrowRight} from '@/app/img';
import {open} from '@/app/router';
import {SectionPlaceholder} from '../../Comment/DiscussionSection';
import type {PartState} from './useFeedParts';

interface FeedIncludedGroupsProps {
  feedId: string;
  contributeRecords?: readonly ContributeRecordData[];
  load: PartState;
  reload: () => void;
}

const SHOWN = 3;

export const FeedIncludedGroups = memo(({feedId, contributeRecords, load, reload}: FeedIncludedGroupsProps) => {
  if (!contributeRecords?.length) {
    if (load !== 'failed') return null;
    return <SectionPlaceholder text="收录至" hasFailed reload={reload} style={[styles.block, styles.awaited]} />;
  }
  const shown = contributeRecords.slice(0, SHOWN);
  return (
    <View style={styles.block}>
      <View style={styles.header}>
        <Text style={styles.title}>收录至</Text>
        <TouchButton
          changeOpacity
          style={styles.more}
          analPayload={{code: 60204, event: '文章详情-查看更多收录专栏'}}
          onPress={() => open('FEED_CONTRIBUTE_RECORD', {feedId})}
        >
          <Text style={styles.moreText}>更多</Text>
          <Image source={TopArrowRight} />
        </TouchButton>
      </View>
      <ScrollView
        horizontal
        bounces={false}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.cards}
      >
        {shown.map((data, index) => (
          <ContributeRecord
            key={data.groupId ?? index}
            data={data}
            passedProps={{
              feedId,
              index,
              isLastRow: index === shown.length - 1,
              itemStyle: [styles.card, Boolean(data.recommendMsg) && styles.wordy],
              buttonStyle: styles.cardButton,
            }}
          />
        ))}
      </ScrollView>
    </View>
  );
});

const styles = StyleSheet.create({
  block: {marginTop: 10, paddingBottom: 15, backgroundColor: Colors.white},
  awaited: {paddingBottom: 0},
  header: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', padding: 15},
  title: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  more: {flexDirection: 'row', alignItems: 'center', gap: 4},
  moreText: {fontSize: Sizes.font12, color: Colors.text75},
  cards: {paddingHorizontal: 15, gap: 15},
  card: {
    minHeight: 134,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColor,
    borderRadius: 4,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.06)',
  },
  cardButton: {borderRadius: 4},
  wordy: {maxWidth: 0.84 * PAGE_WIDTH},
});
