import {memo} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import type {CellProps} from '@/app/components/lists/cell';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {Colors, Sizes} from '@/app/constants/Theme';
import {RecordDog, RecordFlower, RecordHeart, RecordPacketRed, RecordShit} from '@/app/img';
import {open} from '@/app/router';
import {type DateInput, transformRankingListTime} from '@/app/services/times';
import type {Gift} from '@/packages/common/contract/feedShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {LikeDetailFields} from '@/packages/content/model/records/feed/LikeDetail';
import type {Author} from '../parts/AuthorView';

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    /** The article's author. */
    creatorId?: string;
    /** The sum of the article's tips, in cents. */
    rewardAmount?: number;
  }
}

interface Received extends Partial<Pick<LikeDetailFields, 'gift' | 'likeDegree'> & CellProps> {
  /** In cents, with or without a sign. */
  amount?: number | string;
  createdAt?: DateInput;
  sender?: Author;
}

/** "shit" only occurs in old records: nobody can give it any more. */
const pictures: Record<Gift | 'shit', ImageSourcePropType> = {
  heart: RecordHeart,
  flower: RecordFlower,
  shit: RecordShit,
  dog: RecordDog,
};

const yuan = (cents: number) => (cents / 100).toFixed(2);

/** A gift or a tip for an article. Only the author sees the amount of a tip. */
const FeedLikeRecord = memo(({gift = '', likeDegree = 0, amount = 0, createdAt, sender, passedProps}: Received) => {
  const {type, index, isLastRow, from, creatorId, activeUserId, rewardAmount = 0} = passedProps ?? {};
  const isTip = type === 'reward';
  const picture = isTip ? RecordPacketRed : getOwnValue(pictures, gift);
  const tip = creatorId && creatorId === activeUserId ? `￥${yuan(Number(String(amount).replace(/[-+]/g, '')))}` : '';
  return (
    <View style={styles.block}>
      {isTip && index === 0 && <Text style={styles.total}>{`总计：${yuan(rewardAmount)}元`}</Text>}
      <View style={styles.row}>
        <RoundAvatar
          person={sender}
          size={36}
          onPress={sender?.id ? () => open('PERSONAL_PROFILE', {userId: sender.id, from}) : undefined}
        />
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.name}>
            {sender?.nickname}
          </Text>
          <Text style={styles.time}>{transformRankingListTime(createdAt)}</Text>
        </View>
        {picture && <Image source={picture} style={styles.picture} />}
        <Text style={styles.value}>{isTip ? tip : `${gift === 'shit' ? '' : '+'}${likeDegree}`}</Text>
      </View>
      {!isLastRow && <RightDivider />}
    </View>
  );
});
export default FeedLikeRecord;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  total: {
    paddingVertical: 8,
    paddingHorizontal: 15,
    fontSize: Sizes.font12,
    textAlign: 'right',
    color: Colors.text75,
    backgroundColor: Colors.bgColor,
  },
  row: {flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15, paddingVertical: 12},
  texts: {flex: 1, gap: 3},
  name: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.mainTextColor},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  picture: {width: 20, height: 20},
  value: {minWidth: 20, fontSize: Sizes.font15, color: Colors.mainTextColor},
});
