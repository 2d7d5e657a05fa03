import type {ReactNode} from 'react';
import {Image, ScrollView, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Skeleton, skeletonStyle} from '@/app/components/lists/Skeleton';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {FindCampusMore} from '@/app/img';

/** Lets a page reload a strip that fetches its own cards. After a failed request the strip keeps its old cards. */
export interface CardStripHandle {
  refreshDatas(asked?: {noCache?: boolean}): Promise<unknown>;
}

interface CardStripProps {
  title: string;
  height: number;
  onMore: () => void;
  moreAnalPayload?: AnalyticsPayload;
  children: ReactNode;
}

export const CardStrip = ({title, height, onMore, moreAnalPayload, children}: CardStripProps) => (
  <View>
    <View style={styles.bar}>
      <Text style={styles.title}>{title}</Text>
      <TouchButton changeOpacity customAnalPayload={moreAnalPayload} onPress={onMore} style={styles.link}>
        <Text style={styles.linkText}>查看更多</Text>
        <Image source={FindCampusMore} />
      </TouchButton>
    </View>
    <ScrollView
      horizontal
      nestedScrollEnabled
      showsHorizontalScrollIndicator={false}
      style={{minHeight: height}}
      contentContainerStyle={styles.cards}
    >
      {children}
    </ScrollView>
  </View>
);

/** Placeholder for a strip whose cards are loading. */
export const StripSkeleton = ({height, cardWidth}: {height: number; cardWidth: number}) => (
  <Skeleton style={styles.awaited}>
    <View style={[styles.cards, styles.row, {height}]}>
      {[0, 1, 2].map(index => (
        <View key={index} style={[styles.outline, {width: cardWidth}]} />
      ))}
    </View>
  </Skeleton>
);

interface StripCardProps {
  width: number;
  height: number;
  style?: StyleProp<ViewStyle>;
  customAnalPayload?: AnalyticsPayload;
  onPress: () => void;
  children: ReactNode;
}

export const StripCard = ({width, height, style, children, ...press}: StripCardProps) => (
  <TouchButton changeOpacity {...press} buttonStyle={styles.card} style={[{width, minHeight: height}, style]}>
    {children}
  </TouchButton>
);

const BAR_HEIGHT = 44;

const styles = StyleSheet.create({
  awaited: {paddingTop: BAR_HEIGHT, overflow: 'hidden'},
  row: {flexDirection: 'row'},
  outline: {...skeletonStyle, height: '100%'},
  bar: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingLeft: 16},
  title: {fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', color: Colors.mainTextColor},
  link: {minHeight: BAR_HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 2, paddingHorizontal: 16},
  linkText: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text94},
  cards: {alignItems: 'flex-start', gap: 16, paddingTop: 12, paddingHorizontal: 16, paddingBottom: 22},
  card: {borderRadius: 4, backgroundColor: Colors.white, boxShadow: '0 1px 4px rgba(0, 0, 0, 0.08)'},
});
