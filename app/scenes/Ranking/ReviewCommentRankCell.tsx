import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {profileOpener} from '@/app/cells/people/PersonRow';
import {RightDivider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import type {Attribution} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DetailSmallLikeNor, QuotationMarks} from '@/app/img';
import {getReviewOrComment, openParentArticle, openReviewOrComment} from './reviewOrComment';
import {type RankCellProps, RankCount} from './UserRankCell';

export const ReviewCommentRankCell = memo(function ReviewCommentRankCell(props: RankCellProps & {from?: Attribution}) {
  const {data, rankData, from} = props;
  const {feedId, feedTitle, feedCreator, feedCreatorName, abstract, rankCount} = data;
  const text = getReviewOrComment(data, rankData.type);
  const {writer, gender, isReview} = text;
  const openWriter = profileOpener(writer.id, from);
  const title = feedTitle?.trim();
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        onPress={() => openReviewOrComment(data, text)}
        style={styles.row}
      >
        <RoundAvatar person={writer} gender={gender} size={32} onPress={openWriter} />
        <View style={styles.texts}>
          <View style={styles.line}>
            <View style={styles.sentence}>
              <Name text={writer.nickname} maxWidth={60} onPress={openWriter} />
              <Text style={styles.text}>{isReview ? '点评了' : '评论了'}</Text>
              <Name text={feedCreatorName} onPress={profileOpener(feedCreator, from)} />
              <Text style={styles.text}>的文章</Text>
            </View>
            <RankCount icon={DetailSmallLikeNor} count={rankCount || ''} />
          </View>
          {Boolean(title) && (
            <TouchButton
              changeOpacity
              onPress={feedId ? () => openParentArticle(data, from) : undefined}
              buttonStyle={styles.title}
            >
              <Text numberOfLines={1} style={styles.titleText}>{`《${title}》`}</Text>
            </TouchButton>
          )}
          <RowBody label={abstract?.trim() || '查看'} style={styles.quote}>
            {Boolean(abstract?.trim()) && (
              <>
                <Image source={QuotationMarks} style={styles.marks} />
                <Text numberOfLines={3} style={styles.abstract}>
                  {abstract}
                </Text>
              </>
            )}
          </RowBody>
        </View>
      </TouchRow>
      <RightDivider />
    </View>
  );
});

const Name = ({text, maxWidth, onPress}: {text?: string; maxWidth?: number; onPress?: () => void}) => (
  <TouchButton changeOpacity onPress={onPress} buttonStyle={[styles.name, {maxWidth}]}>
    <Text numberOfLines={1} style={styles.nameText}>
      {text}
    </Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', gap: 10, padding: 15},
  texts: {flex: 1, gap: 6},
  line: {minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 10},
  sentence: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 4},
  name: {flexShrink: 1},
  nameText: {fontSize: Sizes.font14, lineHeight: 24, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {flexShrink: 0, fontSize: Sizes.font13, lineHeight: 24, color: Colors.text75},
  title: {alignSelf: 'flex-start', maxWidth: '100%', marginLeft: -7},
  titleText: {fontSize: Sizes.font14, lineHeight: 24, color: Colors.mainColor},
  quote: {minHeight: 8, flexDirection: 'row', gap: 8},
  marks: {marginTop: 2},
  abstract: {flex: 1, fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
});
