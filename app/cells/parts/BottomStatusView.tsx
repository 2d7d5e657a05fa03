import {Image, StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DiscoveryComment, DiscoveryLike, DiscoveryRead} from '@/app/img';
import type {FeedFields} from '@/packages/content/model/records/feed/Feed';

type ArticleCounts = Partial<Pick<FeedFields, 'readCount' | 'likeDegree' | 'commentCount'>>;

const whole = (count?: number | string) => Number.parseInt(String(count), 10) || 0;

const countOf = (count?: number | string) => Math.max(0, whole(count));

type CountedFeed = Partial<Pick<FeedFields, 'readCount' | 'likeDegree' | 'reviewCount' | 'totalCommentCount'>>;

/** `commentCount` includes the reviews. */
export const articleCounts = ({readCount, likeDegree, reviewCount, totalCommentCount}: CountedFeed) => ({
  readCount: countOf(readCount),
  likeDegree: likeDegree ?? 0,
  commentCount: countOf(whole(reviewCount) + whole(totalCommentCount)),
});

/** Shows how often an article was read, the points of its gifts (`likeDegree`), and the number of its comments. */
export const BottomStatusView = ({readCount, likeDegree, commentCount}: ArticleCounts) => (
  <View style={styles.line}>
    <Image source={DiscoveryRead} />
    <Text style={styles.count}>{countOf(readCount)}</Text>
    <Image source={DiscoveryLike} />
    <Text style={styles.count}>{likeDegree}</Text>
    <Image source={DiscoveryComment} />
    <Text style={styles.count}>{countOf(commentCount)}</Text>
  </View>
);

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center'},
  count: {marginLeft: 4, marginRight: 16, fontSize: Sizes.font12, color: Colors.text75},
});
