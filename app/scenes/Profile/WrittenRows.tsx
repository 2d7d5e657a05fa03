import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {QuotationMarks, YellowStar} from '@/app/img';
import {open} from '@/app/router';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {timeText} from '@/app/services/times';
import type {UserComment, UserReview} from '@/packages/common/contract/profiles';

const openUser = (userId: string, from: Attribution) => () =>
  userId && open('PERSONAL_PROFILE', {userId, from: calcuStatFromParam('user', from)});
const openFeed = (feedId: string | undefined, from: Attribution) => () =>
  feedId && open('FEED_DETAIL', {feedId, feedType: 'article', from: calcuStatFromParam('feed', from)});

interface RowProps {
  isLast: boolean;
  from: Attribution;
}

export const UserReviewRow = memo(function UserReviewRow({review, ...row}: RowProps & {review: UserReview}) {
  const {from} = row;
  const {reviewId: id, reviewCreator, reviewCreatorAvatar, parentCreator, parentCreatorName, feedId} = review;
  return (
    <WrittenRow
      {...row}
      avatar={reviewCreatorAvatar}
      openWriter={openUser(reviewCreator, from)}
      abstract={review.abstract}
      createdAt={review.createdAt}
      stars={Math.floor(Number(review.score)) || 0}
      analPayload={{code: 70209, event: '用户详情-浏览点评'}}
      onPress={() => open('COMMENT_DETAIL', {id, commentType: 'review', parentInfo: {id: feedId, type: 'feed'}, from})}
      sentence={[
        '点评了',
        [` ${parentCreatorName} `, openUser(parentCreator, from)],
        '的文章《',
        [review.feedTitle?.trim(), openFeed(feedId, from)],
        '》 ',
      ]}
    />
  );
});

const areas: Record<string, string | undefined> = {
  plate: '版块讨论区',
  classSite: '班级讨论区',
  interest: '专栏讨论区',
};

function openGroup({groupId, groupSubType: groupType}: UserComment, from: Attribution) {
  if (groupType === 'plate') return open('PLATE_HOME_VIEW', {groupId, groupType});
  if (groupType === 'classSite' || groupType === 'interest') {
    const kind = groupType === 'interest' ? 'column' : groupType;
    return open('GROUP_DETAIL_VIEW', {groupId, groupType, from: calcuStatFromParam(kind, from)});
  }
  open('CAMPUS_DETAIL', {groupId, from: calcuStatFromParam('school', from)});
}

export const UserCommentRow = memo(function UserCommentRow({comment, ...row}: RowProps & {comment: UserComment}) {
  const {from} = row;
  const {commentId: id, commentCreator, parentType, feedId, groupId} = comment;
  const isOfFeed = parentType === 'feed';
  const parentInfo = isOfFeed
    ? ({id: feedId ?? '', type: 'feed'} as const)
    : ({id: groupId ?? '', type: 'group'} as const);
  return (
    <WrittenRow
      {...row}
      avatar={comment.commentCreatorAvatar}
      openWriter={openUser(commentCreator, from)}
      abstract={comment.abstract}
      createdAt={comment.createdAt}
      analPayload={{code: 70211, event: '用户详情-浏览评论'}}
      onPress={() => open('COMMENT_DETAIL', {id, commentType: 'comment', parentInfo, from})}
      sentence={isOfFeed ? aboutArticle(comment, from) : inGroup(comment, from)}
    />
  );
});

/** The parts of a sentence: plain texts, and links with their actions. */
type Sentence = (string | readonly [text: string | undefined, press: () => unknown])[];

const aboutArticle = (
  {parentCreator, parentCreatorName, feedId, feedTitle}: UserComment,
  from: Attribution,
): Sentence => [
  '评论了',
  [` ${parentCreatorName} `, openUser(parentCreator, from)],
  '的文章《',
  [feedTitle, openFeed(feedId, from)],
  '》 ',
];

const inGroup = (comment: UserComment, from: Attribution): Sentence => [
  '在',
  [` ${comment.groupTitle}${areas[comment.groupSubType ?? ''] ?? '学校留言板'}`, () => openGroup(comment, from)],
  '发表了评论',
];

interface WrittenRowProps extends RowProps {
  avatar?: string;
  openWriter: () => unknown;
  /** Says what the user reviewed or commented on. */
  sentence: Sentence;
  stars?: number;
  abstract?: string;
  createdAt?: string;
  analPayload: AnalyticsPayload;
  onPress: () => void;
}

function WrittenRow({
  avatar,
  openWriter,
  sentence,
  stars = 0,
  abstract = '',
  createdAt,
  isLast,
  ...press
}: WrittenRowProps) {
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        analPayload={press.analPayload}
        onPress={press.onPress}
        style={styles.row}
      >
        <RoundAvatar person={{avatar}} size={32} onPress={() => void openWriter()} />
        <View style={styles.texts}>
          <Text style={styles.sentence}>
            {sentence.map((part, index) =>
              typeof part === 'string' ? (
                part
              ) : (
                <Text key={index} accessibilityRole="link" onPress={() => void part[1]()} style={styles.link}>
                  {part[0]}
                </Text>
              ),
            )}
          </Text>
          <RowBody label={abstract.trim() || '查看'} style={styles.body}>
            {stars > 0 && (
              <View style={styles.stars}>
                {Array.from({length: stars}, (_, index) => (
                  <Image key={index} source={YellowStar} />
                ))}
              </View>
            )}
            {abstract.trim() !== '' && (
              <View style={styles.quote}>
                <Image source={QuotationMarks} style={styles.marks} />
                <Text style={styles.abstract}>{collapseEmptyLines(abstract)}</Text>
              </View>
            )}
            <Text style={styles.time}>{timeText(createdAt)}</Text>
          </RowBody>
        </View>
      </TouchRow>
      {isLast ? <Divider /> : <RightDivider />}
    </View>
  );
}

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', gap: 10, padding: 15},
  texts: {flex: 1, gap: 8},
  sentence: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.text75},
  link: {color: Colors.mainColor},
  body: {gap: 8},
  stars: {flexDirection: 'row', gap: 4},
  quote: {flexDirection: 'row', gap: 8},
  marks: {marginTop: 4},
  abstract: {flex: 1, fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
