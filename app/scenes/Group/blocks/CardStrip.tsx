import type {ReactNode} from 'react';
import {Image, ScrollView, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Outlines, outlined} from '@/app/components/lists/Outlines';
import {type AnalPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {FindCampusMore} from '@/app/img';

/** What a page asks of a strip that loads its own cards; a failure leaves the strip as it was. */
export interface CardStripHandle {
  refreshDatas(asked?: {noCache?: boolean}): Promise<unknown>;
}

interface CardStripProps {
  title: string;
  height: number;
  onMore: () => void;
  moreAnalPayload?: AnalPayload;
  children: ReactNode;
}

/** A title with a link to all, over cards that scroll sideways. */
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

/** Keeps the room of a strip whose cards are on their way. */
export const AwaitedStrip = ({height, cardWidth}: {height: number; cardWidth: number}) => (
  <Outlines style={styles.awaited}>
    <View style={[styles.cards, styles.row, {height}]}>
      {[0, 1, 2].map(index => (
        <View key={index} style={[styles.outline, {width: cardWidth}]} />
      ))}
    </View>
  </Outlines>
);

interface StripCardProps {
  width: number;
  height: number;
  style?: StyleProp<ViewStyle>;
  customAnalPayload?: AnalPayload;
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
  outline: {...outlined, height: '100%'},
  bar: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingLeft: 16},
  title: {fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', color: Colors.mainTextColor},
  link: {minHeight: BAR_HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 2, paddingHorizontal: 16},
  linkText: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text94},
  cards: {alignItems: 'flex-start', gap: 16, paddingTop: 12, paddingHorizontal: 16, paddingBottom: 22},
  card: {borderRadius: 4, backgroundColor: Colors.white, boxShadow: '0 1px 4px rgba(0, 0, 0, 0.08)'},
});
