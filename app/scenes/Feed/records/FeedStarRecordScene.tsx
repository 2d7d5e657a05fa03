import {FlatList, Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HELP_ARTICLES} from '@/app/environment';
import {RecordStar1, YellowStar} from '@/app/img';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {timeText} from '@/app/services/times';
import {FeedContainer, type FeedProvidedProps} from '@/packages/content/containers/FeedContainer';

const FeedStarRecordScene = (props: SceneProps['FEED_STAR_RECORD']) => (
  <FeedContainer {...props} component={FeedStarRecordView} />
);
export default FeedStarRecordScene;

interface FeedStarRecordViewProps extends FeedProvidedProps {
  feedId: string;
}

type Review = FeedProvidedProps['reviews'][number];

const FROM = {source: 'feedDetail', subSource: 'review', objectId: ''};

function FeedStarRecordView({feedId, score, totalScore, reviews, fetchFeedReviews}: FeedStarRecordViewProps) {
  const {state, reload} = useFirstLoad(fetchFeedReviews, {feedId, commentCount: 0});
  const isKnown = state === 'ready' || reviews.length > 0;
  const explain = () =>
    open('FEED_DETAIL', {
      feedType: 'article',
      feedId: HELP_ARTICLES.stars,
      from: calcuStatFromParam('feed', {source: 'feedDetail', subSource: '', objectId: feedId}),
    });
  return (
    <View style={styles.page}>
      <FlatList
        data={reviews}
        keyExtractor={({id}, index) => `${id}${index}`}
        renderItem={({item, index}) => <Rater review={item} isLast={index === reviews.length - 1} />}
        ListEmptyComponent={
          isKnown ? null : state === 'failed' ? (
            <LoadFailedView reload={reload} />
          ) : (
            <LoadingView style={styles.waiting} />
          )
        }
        ListHeaderComponent={
          isKnown ? (
            <View style={styles.summary}>
              <View style={styles.average}>
                <Image source={RecordStar1} />
                <Text style={styles.score}>{score ? score.toFixed(1) : score}</Text>
              </View>
              <Text style={styles.counts}>{`总评星数 ${totalScore}  ·  评星人数 ${reviews.length}`}</Text>
            </View>
          ) : null
        }
        contentContainerStyle={styles.content}
      />
      <NavBar title="评星记录" showLeftImage showRightText rightText="说明" rightClickEvent={explain} />
    </View>
  );
}

const Rater = ({review, isLast}: {review: Review; isLast: boolean}) => {
  const {nickname, creator, score = 0, pubTime} = review;
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <RoundAvatar person={creator} size={36} viewProfileEnabled from={calcuStatFromParam('user', FROM)} />
        <View style={styles.person}>
          <Text numberOfLines={1} style={styles.name}>
            {nickname}
          </Text>
          <Text style={styles.time}>{timeText(pubTime)}</Text>
        </View>
        <View style={styles.stars} accessible accessibilityLabel={`${score}星`}>
          {Array.from({length: score}, (_, index) => (
            <Image key={index} source={YellowStar} />
          ))}
        </View>
      </View>
      <Divider style={!isLast && styles.divider} />
    </View>
  );
};

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  waiting: {height: 200},
  summary: {alignItems: 'center', gap: 8, marginVertical: 10, paddingVertical: 24, backgroundColor: Colors.white},
  average: {flexDirection: 'row', alignItems: 'center', gap: 8},
  score: {fontSize: Sizes.font30, fontWeight: 'bold', color: Colors.mainTextColor},
  counts: {fontSize: Sizes.font13, color: Colors.text75},
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12, paddingHorizontal: 15},
  person: {flex: 1, gap: 4},
  name: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  time: {fontSize: Sizes.font12, color: Colors.text75},
  stars: {flexDirection: 'row', gap: 3},
  divider: {marginLeft: 15},
});
