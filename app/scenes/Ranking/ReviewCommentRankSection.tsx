import {Image, StyleSheet, Text, View} from 'react-native';
import {profileOpener} from '@/app/cells/people/PersonRow';
import {RightDivider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HotCommentTriangle} from '@/app/img';
import {open} from '@/app/router';
import type {ParsedRow} from '@/packages/content/api/contentLists';
import {RankSection, type SectionProps} from './RankSection';
import {getReviewOrComment, openParentArticle, openReviewOrComment} from './reviewOrComment';

const analPayloads = {
  review: {
    read: {code: 20311, event: '排行榜-浏览人气点评'},
    more: {code: 20310, event: '排行榜-查看更多人气点评'},
  },
  comment: {
    read: {code: 20313, event: '排行榜-浏览人气评论'},
    more: {code: 20312, event: '排行榜-查看更多人气评论'},
  },
};

/** The most liked review or comment. */
export function ReviewCommentRankSection({rankData, data = [], from}: SectionProps<ParsedRow>) {
  const [first] = data;
  if (!first) return null;
  const text = getReviewOrComment(first, rankData.type);
  const {writer, gender, isReview} = text;
  const {feedId, feedTitle, abstract} = first;
  const {read, more} = analPayloads[isReview ? 'review' : 'comment'];
  const openWriter = profileOpener(writer.id, from, {userInfo: writer});
  return (
    <RankSection rankData={rankData}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        analPayload={read}
        onPress={() => openReviewOrComment(first, text)}
        style={styles.block}
      >
        <RowBody label={abstract?.trim() || '查看'} style={styles.said}>
          {Boolean(abstract?.trim()) && (
            <>
              <View style={styles.bubble}>
                <Text numberOfLines={3} style={styles.abstract}>
                  {abstract}
                </Text>
              </View>
              <Image source={HotCommentTriangle} style={styles.triangle} />
            </>
          )}
        </RowBody>
        <View style={styles.line}>
          <RoundAvatar person={writer} gender={gender} size={32} onPress={openWriter} />
          <TouchButton changeOpacity onPress={openWriter} buttonStyle={styles.name}>
            <Text numberOfLines={1} style={styles.nameText}>
              {writer.nickname}
            </Text>
          </TouchButton>
          <Text style={styles.text}>{`${rankData.title.slice(2, 4)}了文章`}</Text>
          <TouchButton
            changeOpacity
            onPress={feedId ? () => openParentArticle(first, from) : undefined}
            buttonStyle={styles.title}
          >
            <Text numberOfLines={1} style={styles.titleText}>
              {feedTitle}
            </Text>
          </TouchButton>
        </View>
      </TouchRow>
      <RightDivider />
      <TouchButton
        changeOpacity
        analPayload={more}
        onPress={() => open('DATA_LIST', {rankData, from})}
        style={styles.more}
      >
        <Text style={styles.moreText}>{`查看更多${rankData.title}`}</Text>
      </TouchButton>
    </RankSection>
  );
}

const styles = StyleSheet.create({
  block: {gap: 6, padding: 15},
  said: {minHeight: 8},
  bubble: {paddingHorizontal: 12, paddingVertical: 10, borderRadius: 4, backgroundColor: Colors.bgF8},
  abstract: {fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
  triangle: {marginLeft: 9},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flexShrink: 1, maxWidth: 120},
  nameText: {fontSize: Sizes.font14, lineHeight: 30, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {flexShrink: 0, fontSize: Sizes.font13, color: Colors.text75},
  title: {flex: 1},
  titleText: {fontSize: Sizes.font14, lineHeight: 30, color: Colors.mainColor},
  more: {height: 44, alignItems: 'center', justifyContent: 'center'},
  moreText: {fontSize: Sizes.font13, color: Colors.mainColor},
});
