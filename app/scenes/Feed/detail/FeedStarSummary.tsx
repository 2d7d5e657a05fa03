import {memo, useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGrey, BigStar} from '@/app/img';
import {open} from '@/app/router';

interface StarDesc {
  level: number;
  desc: string;
}

interface FeedStarSummaryProps {
  feedId: string;
  score?: number;
  totalScore?: number;
  reviews?: readonly unknown[];
  starDesc?: Iterable<StarDesc>;
}

const PAUSE = 1000;

export const FeedStarSummary = memo(({feedId, score = 0, totalScore = 0, reviews, starDesc}: FeedStarSummaryProps) => {
  const isOpening = useRef(false);
  if (score <= 0) return <View />;

  function openRecord() {
    if (isOpening.current) return;
    isOpening.current = true;
    setTimeout(() => {
      isOpening.current = false;
    }, PAUSE);
    open('FEED_STAR_RECORD', {feedId});
  }

  // an article with a score has reviews: if there are none here, they aren't loaded yet
  const counts = reviews?.length && `总评星数 ${totalScore}  ·  评星人数 ${reviews.length}`;
  const desc = [...(starDesc ?? [])].filter(({level}) => level <= score).at(-1)?.desc;
  return (
    <View style={styles.block}>
      <TouchButton changeUnderlayColor style={styles.row} onPress={openRecord}>
        <Image source={BigStar} />
        <Text style={styles.score}>{score.toFixed(1)}</Text>
        <View style={styles.line} />
        <View style={styles.words}>
          {Boolean(desc) && <Text style={styles.desc}>{desc}</Text>}
          <Text style={styles.counts}>{counts || '\u00a0'}</Text>
        </View>
        <Image source={ArrowRightGrey} />
      </TouchButton>
      <Divider />
    </View>
  );
});

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', paddingVertical: 14, paddingHorizontal: 20},
  score: {fontSize: Sizes.font24, fontWeight: 'bold', color: Colors.mainTextColor, marginLeft: 8},
  line: {width: StyleSheet.hairlineWidth, height: 28, marginHorizontal: 14, backgroundColor: Colors.greyD9},
  words: {flex: 1, gap: 4},
  desc: {fontSize: Sizes.font14, color: Colors.mainTextColor},
  counts: {fontSize: Sizes.font12, color: Colors.text75},
});
