import {memo} from 'react';
import {type StyleProp, StyleSheet, Text, type ViewStyle} from 'react-native';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {TaggedName} from '@/app/cells/people/TaggedName';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo} from '@/app/constants/userTypes';
import {StarCrown} from '@/app/img';
import {open} from '@/app/router';
import type {StarAuthor} from '@/app/services/rankBoard';
import {StarAvatar} from './StarAvatar';

interface StarRankCellProps {
  starUser: StarAuthor;
  /** The analytics code for the opened profile. */
  from?: string;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A user who is or was the star author, in the list of all star authors. */
export const StarRankCell = memo(function StarRankCell({starUser, from, containerStyle}: StarRankCellProps) {
  const {starUserInfo = {}, starUserDetailInfo: detail = {}} = starUser;
  const {id: userId, nickname, type} = starUserInfo;
  const {articleCount = 0, wordCount = 0, reviewWordCount = 0, likeDegree = 0} = detail;
  const press = userId ? () => open('PERSONAL_PROFILE', {userId, from}) : undefined;
  const school = getTypeOrAllInfo(detail, type);
  const words = Math.max(0, wordCount + reviewWordCount);
  return (
    <TouchRow
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      onPress={press}
      buttonStyle={[styles.button, containerStyle]}
      style={styles.card}
    >
      <StarAvatar star={starUser} size={54} crown={StarCrown} onPress={press} />
      <RowBody style={styles.texts}>
        <TaggedName nickname={nickname} type={type} />
        {Boolean(school) && (
          <Text numberOfLines={1} style={styles.text}>
            {school}
          </Text>
        )}
        <Text numberOfLines={1} style={styles.text}>
          {`作品 ${Math.max(0, articleCount)} · 字数 ${words} · 喜欢度 ${likeDegree}`}
        </Text>
      </RowBody>
      <FollowButton followeeId={userId} showType="imageSmall" />
    </TouchRow>
  );
});

const styles = StyleSheet.create({
  button: {
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 4,
    borderColor: Colors.greyE4,
    backgroundColor: Colors.white,
    overflow: 'hidden',
  },
  card: {minHeight: 84, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 12},
  texts: {flex: 1, gap: 3},
  text: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
