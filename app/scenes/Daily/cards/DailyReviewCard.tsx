import {Image, StyleSheet, Text, View} from 'react-native';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HomeCommentsTriangle} from '@/app/img';
import {open} from '@/app/router';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {CardHead} from './CardHead';
import {type CardProps, cardStyles, dailyAttributionCode} from './card';

export function DailyReviewCard(props: CardProps<3>) {
  const {reviewId, feedId, feedTitle, abst, creatorId, creatorName, creatorAvatar, creatorSchool, dailyId} = props;
  const creator = {id: creatorId, nickname: creatorName, avatar: creatorAvatar};
  const handleToPersonalProfile = () => {
    if (!creatorId) return;
    open('PERSONAL_PROFILE', {userId: creatorId, userInfo: creator, from: dailyAttributionCode('user', dailyId)});
  };
  const handleToReview = () =>
    open('COMMENT_DETAIL', {
      id: reviewId,
      commentType: 'review',
      parentInfo: {id: feedId, type: 'feed'},
      nickname: creatorName,
      avatar: creatorAvatar,
      creator,
    });
  const handleFeedDetail = () =>
    open('FEED_DETAIL', {feedId, feedType: 'article', from: dailyAttributionCode('feed', dailyId)});
  return (
    <View style={cardStyles.card}>
      <CardHead
        picture={creatorAvatar}
        name={creatorName}
        school={creatorSchool}
        followeeId={creatorId}
        onPress={handleToPersonalProfile}
      />
      <Image source={HomeCommentsTriangle} style={styles.pointer} />
      <TouchRow changeOpacity onPress={reviewId ? handleToReview : undefined} style={styles.bubble}>
        <View style={styles.about}>
          <Text style={styles.faint}>点评了文章 </Text>
          <TouchButton changeOpacity onPress={handleFeedDetail} buttonStyle={styles.article}>
            <Text numberOfLines={1} style={[styles.faint, cardStyles.link]}>
              {feedTitle}
            </Text>
          </TouchButton>
        </View>
        <RowBody>
          <Text style={cardStyles.text}>{collapseEmptyLines(abst)}</Text>
        </RowBody>
      </TouchRow>
    </View>
  );
}

const styles = StyleSheet.create({
  pointer: {marginLeft: 10, marginTop: -4},
  bubble: {padding: 12, borderRadius: 4, backgroundColor: Colors.bgColor},
  about: {flexDirection: 'row', alignItems: 'center'},
  article: {flexShrink: 1},
  faint: {fontSize: Sizes.font13, lineHeight: 20, color: Colors.text96},
});
